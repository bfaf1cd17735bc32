/*
 * Registers the sections that a menu can place on a home page, together with the settings page for
 * favourite apps. The registry in index.ts spreads these entries first, so an equal name in the
 * newer home or in its own list replaces the one here. A key and the name given to part may
 * differ: SectionSmallItemsView and SectionGroupItemsView both lead to AppSection.
 */
import { type FeatureRegistry, lazyPage } from '#/core/registry';
import { part } from './part';

/**
 * The page is a named export, so it is wrapped as the default that a lazy page is loaded from. The
 * import stands inside the function, which puts off loading until the page is needed. Both page
 * names below share this constant and so open the same component.
 */
const favouritesSettings = lazyPage(async () => ({
  default: (await import('./sections/favourites/MyFavoriteAppsSettingPage')).MyFavoriteAppsSettingPage,
}));

/** Views that a menu can place on a home page, and the settings of the favourite apps. */
export const homeSections = {
  pages: {
    MyFavoriteAppsSettingPage: favouritesSettings,
    MyFavoriteAppsTabSettingPage: favouritesSettings,
  },
  views: {
    SectionHeaderDefaultView: part('SectionHeaderDefaultView'),
    SectionHeaderDefaultViewV5: part('SectionHeaderDefaultViewV5'),
    SectionHeaderEnterpriseView: part('SectionHeaderEnterpriseView'),
    EmptyView: part('EmptyView'),
    Space5View: part('Space5View'),
    Space10View: part('Space10View'),
    Space20View: part('Space20View'),
    SectionSetsView: part('SectionSetsView'),
    SectionTaskApprovalView: part('SectionTaskApprovalView'),
    SectionApprovalView: part('SectionApprovalView'),
    MyFavoriteApps: part('MyFavoriteApps'),
    SectionSmallItemsView: part('AppSection'),
    SectionGroupItemsView: part('AppSection'),
    SectionMiddleItemsView: part('SectionMiddleItemsView'),
    SectionDoubleItemsView: part('SectionDoubleItemsView'),
    SectionProjectItemsView: part('SectionProjectItemsView'),
    SectionEnterpriseItemsView: part('SectionEnterpriseItemsView'),
    SectionGridSortableView: part('SectionGridSortableView'),
    SectionGridItemsView: part('SectionGridItemsView'),
    SectionGridItemsViewBlue: part('SectionGridItemsViewBlue'),
    SectionGridItemsViewOrange: part('SectionGridItemsViewOrange'),
    SectionGridItemsViewPurple: part('SectionGridItemsViewPurple'),
    SectionGridItemsViewGreen: part('SectionGridItemsViewGreen'),
  },
  reducers: {},
} satisfies FeatureRegistry;
