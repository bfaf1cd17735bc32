import type { FeatureRegistry } from '#/core/registry';
import { part } from './part';
import { homeSections } from './sections';

/** The homes of a project and of the enterprise, and the pages that stand in their tabs. */
export const home: FeatureRegistry = {
  pages: {
    ...homeSections.pages,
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
    MinePage: part('MinePage'),
    MyPage: part('MinePage'),
    SubscribesPage: part('SubscribesPage'),
    MissionsPage: part('MissionsPage'),
  },
  views: homeSections.views,
  reducers: {},
};
