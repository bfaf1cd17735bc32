/*
 * Collects the shared pages, views and the search reducer under the names by which features reach
 * them. BadgeViewsRegistry is spread first among the pages but last among the views: with equal
 * names a page listed here wins over a badge page, whereas a badge view wins.
 */
import type { FeatureRegistry } from '#/core/registry';
import { lazyPage, lazyParts } from '#/core/registry';
import { BadgeViewsRegistry } from '#/rights/badges';
import { search } from './search/reducer';

const part = lazyParts(() => import('./commonViews'));
const layout = lazyParts(() => import('./menu/layout'));

/** What all features may open or place by name. */
export const common: FeatureRegistry = {
  pages: {
    ...BadgeViewsRegistry.pages,
    PreviewPage: lazyPage(() => import('./preview/PreviewPage')),
    TaskCreatePage: lazyPage(() => import('./tasks/TaskCreatePage')),
    TopTabLayoutPage: layout('TopTabLayoutPage'),
    TopTabLayoutLocalPage: layout('TopTabLayoutLocalPage'),
    BottomTabLayoutPage: layout('BottomTabLayoutPage'),
    SimpleLayoutPage: layout('SimpleLayoutPage'),
  },
  views: {
    ResultView: part('ResultView'),
    SiteSelectView: part('SiteSelectView'),
    ActionSheetSelectView: part('ActionSheetSelectView'),
    ...BadgeViewsRegistry.views,
  },
  reducers: { search },
};
