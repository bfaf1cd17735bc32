/*
 * Gathers pages, views and a reducer under the names by which they are looked up, and defers the
 * code of those declared here behind dynamic imports. The order of the spreads matters: a page
 * listed here replaces a badge page of the same name, while a badge view replaces a view listed
 * here.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';
import { search } from '#/records/search/reducer';
import { BadgeViewsRegistry } from '#/rights/badges';

/**
 * The names passed to `part` must be exports of `sharedViews`.
 */
const part = lazyParts(() => import('./sharedViews'));
const menuView = lazyParts(() => import('#/records/menuLists/menuViews'));
const layout = lazyParts(() => import('#/shell/menu/layout'));

/** The pages and views of lower layers that all features, and the server's menus, can use by name. */
export const sharedParts = {
  pages: {
    ...BadgeViewsRegistry.pages,
    PreviewPage: lazyPage(() => import('#/preview/PreviewPage')),
    TopTabLayoutPage: layout('TopTabLayoutPage'),
    TopTabLayoutLocalPage: layout('TopTabLayoutLocalPage'),
    BottomTabLayoutPage: layout('BottomTabLayoutPage'),
    SimpleLayoutPage: layout('SimpleLayoutPage'),
  },
  views: {
    ResultView: part('ResultView'),
    SiteSelectView: part('SiteSelectView'),
    ActionSheetSelectView: part('ActionSheetSelectView'),
    DataListContainerView: menuView('DataListContainerView'),
    GroupDataListView: menuView('GroupDataListView'),
    GroupListCellView: menuView('GroupListCellView'),
    TreeView: menuView('TreeView'),
    CheckView: menuView('CheckView'),
    ...BadgeViewsRegistry.views,
  },
  reducers: { search },
} satisfies FeatureRegistry;
