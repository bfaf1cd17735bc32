import { t } from '../i18n';
import { logError } from '../log';
import type { MaybeNavigator, PageParams } from './navigator';
import { SessionStorage } from './SessionStorage';
import { sessionSlots } from './slots';

/** Navigation to the login page, the home page and the project selection. */
export class AppStorage extends SessionStorage {
  /** The reason why the user was logged out. The login page shows it until the next attempt. */
  loginNotice: string | undefined;

  /**
   * If the login has expired, this also opens the login page, because the user would not learn otherwise why pages stay
   * empty. Without a network the user can continue; the server asks for a login when the forms are sent.
   */
  override checkLoginTokenExp(): boolean {
    const expired = super.checkLoginTokenExp() && sessionSlots.reachesServer?.() !== false;
    // This may be called during rendering, when navigation is not allowed, so navigate later.
    if (expired) setTimeout(() => super.checkLoginTokenExp() && this.loginExpired());
    return expired;
  }

  /** The login has ended without the user's action, so the login page shows the reason. */
  loginExpired(): void {
    if (this.currentRouteName === 'LoginPage') return;
    this.loginNotice = t('登录已失效，请重新登录');
    sessionSlots.forgetWebLogins?.();
    this.gotoLogin();
  }

  gotoLogin(navigation?: MaybeNavigator): void {
    sessionSlots.hideToast?.();
    if (this.currentRouteName === 'LoginPage') return;
    const navigator = navigation ?? this.getRootNavigation();
    if (!navigation) this.homeNavigation = undefined;
    if (!navigator) return;
    try {
      this.drawerView?.close?.();
    } catch (error) {
      logError('closing the drawer', error);
    }
    this.drawerView = undefined;
    this.saveLoginToken('', '0');
    this.resetTo(navigator, [{ name: 'LoginPage', params: {} }]);
    sessionSlots.hideToast?.();
    sessionSlots.closeDialogs?.();
    this.releadApp?.();
  }

  /** The page on which a logged-in user starts. */
  getHomePageName(): string {
    if (this.isNewArchitecture()) return 'WQVEntryPage';
    if (this.isEnterprisePortal()) return 'EnterpriseHomePage';
    if (sessionSlots.hasWebHome?.()) return 'H5ProjectHomePage';
    return this.isProjectPortal() ? 'ProjectHomePage' : 'HomePage';
  }

  gotoHomePage(navigation?: MaybeNavigator, params: PageParams = {}, pageName?: string): void {
    const navigator = navigation ?? this.getRootNavigation();
    if (!navigator) return;
    this.resetTempProjectInfo();
    sessionSlots.syncTheme?.();
    this.resetTo(navigator, [
      { name: pageName ?? this.getHomePageName(), params: { activeIndex: this.currentTab, ...params } },
    ]);
    this.releadApp?.();
  }

  /** Renders the home page again without resetting the stack first. */
  gotoHomePageSimple(navigation?: MaybeNavigator): void {
    if (!(navigation ?? this.getRootNavigation())) return;
    sessionSlots.syncTheme?.();
    this.releadApp?.();
  }

  gotoSwitchProject(navigation?: MaybeNavigator): void {
    this.resetTo(navigation ?? this.homeNavigation, [
      { name: 'TenantPage', params: { change: false } },
      { name: 'ProjectPage', params: { tenantId: this.getTenantId(), id: this.getMemberId() } },
    ]);
  }

  /** Opens the page after a login: the home page, or first the selection of tenant and project. */
  gotoHomeMain(navigation?: MaybeNavigator): void {
    if (this.hasChoose()) this.gotoHomePage(navigation);
    else this.resetTo(navigation, [{ name: 'TenantPage', params: { change: false } }]);
  }
}
