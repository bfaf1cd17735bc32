import { t } from '../i18n';
import type { PageName, Pages } from '../pages';
import type { RegisteredView } from '../registry';
import { ChoicesStorage } from './ChoicesStorage';
import type { MaybeNavigator, Navigator, PageParams } from './navigator';
import { sessionSlots } from './slots';

/** More than any page needs between the reply to a request and its message about it. */
const PROMISE_STEPS = 200;

/** Opens, replaces and closes pages, and holds the data that pages pass to each other. */
export class SessionStorage extends ChoicesStorage {
  /** All registered pages and views by name. */
  screens: Record<string, RegisteredView> = {};
  views: Record<string, RegisteredView> = {};
  /** Returns all pages of a feature, given the name of one of them. */
  pagesBeside: (name: string) => string[] = () => [];

  rootNav: Navigator | undefined;
  homeNavigation: Navigator | undefined;
  enterpriseHomeNavigation: Navigator | undefined;
  /** The page on top of the stack. */
  currentRouteName: string | undefined;
  initialRouteName: string | undefined;
  /** Number of pages opened so far. */
  openedPages = 0;
  /** Rebuilds the whole stack. */
  releadApp: (() => void) | undefined;
  drawerView: { close?: () => void } | null | undefined;

  currentTab: number | undefined;
  h5ActiveIndex: number | undefined;
  selectedDesignMenuId: string | undefined;
  selectedCarouselMenuId: string | undefined;
  /** The action that the next home page has to perform. */
  actionData: unknown;
  /** For callers outside that open the page of a drawing or model by name, to let the user choose a place on it. */
  bimFileChooseCallback: ((chosen: unknown, extra?: unknown) => void) | undefined;
  openPane: ((viewType: string, key: string, config: object, navigation?: Navigator) => void) | undefined;
  /** The URL selected in the developer menu. */
  h5Source: { uri: string } | undefined;
  reloadLastGalleryUrl: ((path: string) => void) | undefined;

  setTheme: ((themeCode?: string) => void) | undefined;
  setConfig: ((config?: object, themeCode?: string) => void) | undefined;

  // Part of the public interface, but not used by the client itself.
  docRootNavigation: Navigator | undefined;
  measurementNavigation: Navigator | undefined;
  safetyNavigation: Navigator | undefined;
  equipmentNavigation: Navigator | undefined;
  suppliesNavigation: Navigator | undefined;
  disinfectionSterilizationNavigation: Navigator | undefined;
  backInterceptor: (() => boolean) | undefined;
  globalSelectedIndex: number | undefined;
  useTranslucent = false;

  /** See `endLateWork`. */
  isEndingLateWork = false;

  /**
   * Call this just before the result of a request whose login has ended. Ignores the messages and dialogs of the code
   * that waited for it, and the pages that this code opens or closes, because they would concern the next user.
   */
  async endLateWork(): Promise<void> {
    this.isEndingLateWork = true;
    // That code runs in the next steps of the promises. All of them come before any other event, so this never affects
    // the next user.
    for (let step = 0; step < PROMISE_STEPS; step++) await undefined;
    this.isEndingLateWork = false;
  }

  getBarStyle(): 'light-content' | 'dark-content' {
    return sessionSlots.hasLightHeader?.() ? 'dark-content' : 'light-content';
  }

  getRootNavigation(): Navigator | undefined {
    return this.rootNav;
  }

  /** Opens a page on top of the stack. */
  pushNext<Name extends PageName, Params extends Pages[Name]>(
    navigation: MaybeNavigator,
    pageName: Name,
    params?: Params,
  ): void {
    this.open('PUSH', navigation, pageName, params);
  }

  /**
   * Opens a page in place of the one whose `navigation` is given, or else of the page on top. If other pages are open
   * above it, this waits until the user returns: they may belong to another project, which the new page would take over.
   */
  replaceNext<Name extends PageName, Params extends Pages[Name]>(
    navigation: MaybeNavigator,
    pageName: Name,
    params?: Params,
  ): void {
    const replace = () => this.open('REPLACE', navigation, pageName, params);
    if (navigation?.isFocused?.() ?? true) replace();
    else {
      const stop = navigation?.addListener?.('focus', () => {
        stop?.();
        replace();
      });
    }
  }

  private open(type: string, navigation: MaybeNavigator, name: string, params: object = {}): void {
    if (this.isEndingLateWork) return;
    if (!Object.hasOwn(this.screens, name)) {
      sessionSlots.showMessage?.(t('客户端版本过低，无法打开！'));
      return;
    }
    this.openedPages += 1;
    // The drawer would cover the new page.
    this.drawerView?.close?.();
    (navigation ?? this.rootNav)?.dispatch({ type, payload: { name, params } });
  }

  /** Closes the top page, or the page with the given key wherever it is in the stack. */
  goBack(navigation: MaybeNavigator, key?: string | null): void {
    const routes = this.routes(navigation);
    if (!key || routes.at(-1)?.key === key) this.pop(navigation);
    else if (routes.some((page) => page.key === key)) {
      this.resetTo(
        navigation,
        routes.filter((page) => page.key !== key),
      );
    }
  }

  /** Closes the given number of pages, or all pages above the named one. */
  pop(navigation?: MaybeNavigator, target: number | string | null = 1): void {
    let count = typeof target === 'number' ? target : 1;
    if (typeof target === 'string') {
      const names = this.routes(navigation).map((page) => page.name);
      const index = names.lastIndexOf(target);
      if (index >= 0) count = names.length - 1 - index;
    }
    if (count > 0 && !this.isEndingLateWork)
      (navigation ?? this.rootNav)?.dispatch({ type: 'POP', payload: { count } });
  }

  /**
   * Removes `removeNum` pages at `pageIndex` from the stack and passes `params` to the page that is then on top. Folder
   * pages pass their depth as `deep`, and the depth to return to as `removeNum`.
   */
  resetActions(
    navigation: MaybeNavigator,
    params: PageParams,
    pageIndex: number,
    removeNum: number,
    deep?: number,
  ): void {
    const routes = [...this.routes(navigation)];
    if (deep === undefined) routes.splice(pageIndex, removeNum);
    else routes.splice(Math.max(1, routes.length - (deep - removeNum)));
    const top = routes.pop();
    if (top) this.resetTo(navigation, [...routes, { ...top, params: { ...top.params, ...params } }]);
  }

  private routes(navigation: MaybeNavigator) {
    return (navigation ?? this.rootNav)?.getState()?.routes ?? [];
  }

  /** Replaces the whole stack and shows its last page. Pages with the same key keep their state. */
  protected resetTo(navigation: MaybeNavigator, routes: ReturnType<SessionStorage['routes']>): void {
    (navigation ?? this.rootNav)?.dispatch({ type: 'RESET', payload: { index: routes.length - 1, routes } });
  }

  override logout(): void {
    super.logout();
    this.currentTab = undefined;
    this.h5ActiveIndex = undefined;
  }
}
