import { type FeatureRegistry, lazyParts } from '#/core/registry';

const part = lazyParts(() => import('./parts'));

/** The newer home page, with the pages that its menu can place in tabs. */
export const newerHome = {
  pages: {
    WQVEntryPage: part('WQVEntryPage'),
    PortalHomeScreen: part('PortalHomeScreen'),
    DashboardHomeScreen: part('DashboardHomeScreen'),
    WorksScreen: part('WorksScreen'),
    H5Screen: part('H5Screen'),
    ProfileScreen: part('ProfileScreen'),
    SelectOrgPage: part('SelectOrgPage'),
  },
  views: {
    OrgTitleBarItem: part('OrgTitleBarItem'),
    OrgDashboardBarItem: part('OrgDashboardBarItem'),
    OrgWorksBarItem: part('OrgWorksBarItem'),
  },
  reducers: {},
} satisfies FeatureRegistry;
