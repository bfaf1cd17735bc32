import { t } from '../i18n';
import type { PageName, Pages } from '../pages';
import type { RegisteredView } from '../registry';
import { ChoicesStorage } from './ChoicesStorage';
import type { MaybeNavigator, Navigator, PageParams } from './navigator';
import { sessionSlots } from './slots';

/** How pages open, replace and close each other, and what they hand over on the way. */
export class SessionStorage extends ChoicesStorage {
  /** All registered pages and views by name. */
  screens: Record<string, RegisteredView> = {};
  views: Record<string, RegisteredView> = {};
  /** The pages of one feature, by the name of any of them. */
  pagesBeside: (name: string) => string[] = () => [];

  rootNav: Navigator | undefined;
  homeNavigation: Navigator | undefined;
  enterpriseHomeNavigation: Navigator | undefined;
  /** The page on top of the stack. */
  currentRouteName: string | undefined;
  initialRouteName: string | undefined;
  /** Counts the pages that were opened. */
  openedPages = 0;
  /** Builds the whole stack anew. */
  releadApp: (() => void) | undefined;
  drawerView: { close?: () => void } | null | undefined;

  currentTab: number | undefined;
  h5ActiveIndex: number | undefined;
  selectedDesignMenuId: string | undefined;
  selectedCarouselMenuId: string | undefined;
  /** What the next home page shall open. */
  actionData: unknown;
  /** Set by a form before it opens a chooser of drawings or models. */
  bimFileChooseCallback: ((chosen: unknown, extra?: unknown) => void) | undefined;
  openPane: ((viewType: string, key: string, config: object, navigation?: Navigator) => void) | undefined;
  /** The address picked in the developer menu. */
  h5Source: { uri: string } | undefined;
  reloadLastGalleryUrl: ((path: string) => void) | undefined;

  setTheme: ((themeCode?: string) => void) | undefined;
  setConfig: ((config?: object, themeCode?: string) => void) | undefined;

  // Known by their names, and read by nothing in the client.
  docRootNavigation: Navigator | undefined;
  measurementNavigation: Navigator | undefined;
  safetyNavigation: Navigator | undefined;
  equipmentNavigation: Navigator | undefined;
  suppliesNavigation: Navigator | undefined;
  disinfectionSterilizationNavigation: Navigator | undefined;
  backInterceptor: (() => boolean) | undefined;
  globalSelectedIndex: number | undefined;
  useTranslucent = false;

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

  /** Opens a page in place of the current one. */
  replaceNext<Name extends PageName, Params extends Pages[Name]>(
    navigation: MaybeNavigator,
    pageName: Name,
    params?: Params,
  ): void {
    this.open('REPLACE', navigation, pageName, params);
  }

  private open(type: string, navigation: MaybeNavigator, name: string, params: object = {}): void {
    if (!Object.hasOwn(this.screens, name)) {
      sessionSlots.showMessage?.(t('客户端版本过低，无法打开！'));
      return;
    }
    this.openedPages += 1;
    // It would lie above the new page.
    this.drawerView?.close?.();
    (navigation ?? this.rootNav)?.dispatch({ type, payload: { name, params } });
  }

  /** Closes the page on top, or the page with the given key wherever it stands. */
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

  /** Closes as many pages, or all pages above the named one. */
  pop(navigation?: MaybeNavigator, target: number | string | null = 1): void {
    let count = typeof target === 'number' ? target : 1;
    if (typeof target === 'string') {
      const names = this.routes(navigation).map((page) => page.name);
      const index = names.lastIndexOf(target);
      if (index >= 0) count = names.length - 1 - index;
    }
    if (count > 0) (navigation ?? this.rootNav)?.dispatch({ type: 'POP', payload: { count } });
  }

  /**
   * Takes `removeNum` pages at `pageIndex` out of the stack and hands `params` to the page then on top. Folder pages
   * give their depth instead, and in place of the number the depth to return to.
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

  /** Replaces the whole stack; the last page shows. Pages that keep their key stay as they are. */
  protected resetTo(navigation: MaybeNavigator, routes: ReturnType<SessionStorage['routes']>): void {
    (navigation ?? this.rootNav)?.dispatch({ type: 'RESET', payload: { index: routes.length - 1, routes } });
  }

  override logout(): void {
    super.logout();
    this.currentTab = undefined;
    this.h5ActiveIndex = undefined;
  }
}
