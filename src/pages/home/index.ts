import type { FeatureRegistry } from '#/core/registry';
import { homeSections } from './homeSections';
import { newerHome } from './newer';
import { part } from './part';

/** The home pages of a project and of the enterprise, with the pages for their tabs. */
export const home = {
  pages: {
    ...homeSections.pages,
    ...newerHome.pages,
    HomePage: part('HomePage'),
    ProjectHomePage: part('ProjectHomePage'),
    EnterpriseHomePage: part('EnterpriseHomePage'),
    JumpLoadingPage: part('JumpLoadingPage'),
    ProjectMainPage: part('ProjectMainPage'),
    ProjectMainPageV5: part('ProjectMainPageV5'),
    EnterpriseMainPage: part('EnterpriseMainPage'),
    EnterpriseMainPageV5: part('EnterpriseMainPageV5'),
    MainPage: part('MainPage'),
    ProjectPage: part('ProjectPage'),
    H5MainPage: part('H5MainPage'),
    H5MainPageL: part('H5MainPageL'),
    H5MainPageR: part('H5MainPageR'),
    H5MainPageT: part('H5MainPageT'),
    H5MainPageLR: part('H5MainPageLR'),
    H5MainPageLTR: part('H5MainPageLTR'),
    H5ProjectPage: part('H5ProjectPage'),
    LayoutMainPage: part('LayoutMainPage'),
    MinePage: part('MinePage'),
    MyPage: part('MinePage'),
    SubscribesPage: part('SubscribesPage'),
    MissionsPage: part('MissionsPage'),
  },
  views: { ...homeSections.views, ...newerHome.views },
  reducers: {},
} satisfies FeatureRegistry;
