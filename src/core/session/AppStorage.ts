import { t } from '../i18n';
import { logError } from '../log';
import type { MaybeNavigator, PageParams } from './navigator';
import { SessionStorage } from './SessionStorage';
import { sessionSlots } from './slots';

/** The ways to the login page, the home page and the choice of a project. */
export class AppStorage extends SessionStorage {
  /** Why the user is back at the login page, where it stands until he tries again. */
  loginNotice: string | undefined;

  /**
   * An expired login also leads to the login page, since nothing else would tell the user why pages stay shut. Work
   * without a network goes on; the server asks for a login when it gets the forms.
   */
  override checkLoginTokenExp(): boolean {
    const expired = super.checkLoginTokenExp() && sessionSlots.reachesServer?.() !== false;
    // Asked while pages are drawn, when the stack must not change.
    if (expired) setTimeout(() => super.checkLoginTokenExp() && this.loginExpired());
    return expired;
  }

  /** The login has ended without the user's doing, so he reads why he is back at its page. */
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

  /** Draws the home page anew without touching the stack first. */
  gotoHomePageSimple(navigation?: MaybeNavigator): void {
    if (!(navigation ?? this.getRootNavigation())) return;
    sessionSlots.syncTheme?.();
    this.releadApp?.();
  }

  gotoSwitchProject(navigation?: MaybeNavigator): void {
    this.resetTo(navigation ?? this.homeNavigation, [
      { name: 'TenantPage', params: { change: false } },
      { name: 'ProjectPage', params: { tenantId: this.loadLastTenant(), id: this.loadTenant() } },
    ]);
  }

  /** Where a login leads: home, or first to the choice of tenant and project. */
  gotoHomeMain(navigation?: MaybeNavigator): void {
    if (this.hasChoose()) this.gotoHomePage(navigation);
    else this.resetTo(navigation, [{ name: 'TenantPage', params: { change: false } }]);
  }
}
