/*
 * Registers the pages and views of three dashboards under the names by which they are opened,
 * without loading their code yet. Modules with one page are wrapped by lazyPage, those with
 * several components by lazyParts, which is then asked for a component by name. At the end, the
 * edition decides which of the three feature sets are exported.
 */
import { EditionConfig } from '#/core/edition';
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/**
 * The strings passed to this function and to the similar ones below are names of exports, so
 * renaming an export in the module means changing the string here too. The name under which a part
 * is registered can differ from it.
 */
const section = lazyParts(() => import('./home/sections'));
/**
 * Held in a constant because two page names, DepartmentNodeListPage and DevelopmentNodeListPage,
 * open the same page.
 */
const NodesBehindPage = lazyPage(() => import('./assessment/NodesBehindPage'));
/**
 * ReportFormView is registered twice with different meanings: as a page it opens
 * ManagementReportPage, as a view it is the component of its own name. The two entries can't be
 * merged.
 */
const report = lazyParts(() => import('./assessment/report'));
const analysis = lazyParts(() => import('./analysis/pages'));
/**
 * Shared by two feature sets: the design dashboard takes PellovDashboardPage from this module and
 * the news dashboard takes NewModalPage.
 */
const mainPage = lazyParts(() => import('./mainPages'));
const design = lazyParts(() => import('./design/parts'));
const news = lazyParts(() => import('./news/newsViews'));

/** Dashboards for the enterprise's management: the progress of the plans of all projects. */
const planTracking = {
  pages: {
    InternalNodePage: lazyPage(() => import('./internal/InternalNodePage')),
    InternalNodeDetailPage: lazyPage(() => import('./internal/InternalNodeDetailPage')),
    NodeReasonPage: lazyPage(() => import('./internal/NodeReasonPage')),
    NodePicturePage: lazyPage(() => import('./internal/NodePicturePage')),
    BuildNodePage: lazyPage(() => import('./building/BuildNodePage')),
    BuildAllNodesPage: lazyPage(() => import('./building/BuildAllNodesPage')),
    BuildNodeDetailPage: lazyPage(() => import('./building/BuildNodeDetailPage')),
    BuildNodePicturePage: lazyPage(() => import('./building/BuildNodePicturePage')),
    MyProjectPage: lazyPage(() => import('./projects/MyProjectPage')),
    BuildingSelectPage: lazyPage(() => import('./projects/BuildingSelectPage')),
    BuildInfoPage: lazyPage(() => import('./projects/BuildInfoPage')),
    BuildingRetrievalPage: lazyPage(() => import('./retrieval/BuildingRetrievalPage')),
    BuildingRetrievalResultPage: lazyPage(() => import('./retrieval/BuildingRetrievalResultPage')),
    SelectBuildPage: lazyPage(() => import('./retrieval/SelectBuildPage')),
    InternalMainPage: lazyPage(() => import('./assessment/InternalMainPage')),
    AssessListPage: lazyPage(() => import('./assessment/AssessListPage')),
    DepartmentNodeListPage: NodesBehindPage,
    DevelopmentNodeListPage: NodesBehindPage,
    ManagementReportPage: report('ManagementReportPage'),
    ReportFormView: report('ManagementReportPage'),
    AnalysisMainPage: analysis('AnalysisMainPage'),
    WeeklyPage: analysis('WeeklyPage'),
    GaragePage: analysis('GaragePage'),
    OperationViewChildPage: analysis('OperationViewChildPage'),
    SelectWeekPage: lazyPage(() => import('./analysis/SelectWeekPage')),
    ReportPage: lazyPage(() => import('./analysis/ReportPage')),
    GarageEditPage: lazyPage(() => import('./analysis/GarageEditPage')),
  },
  views: {
    FollowSectionView: section('FollowSectionView'),
    MyProjectSectionView: section('MyProjectSectionView'),
    PlanTrackingSectionView: section('PlanTrackingSectionView'),
    CommonApplicationSectionView: section('CommonApplicationSectionView'),
    AssessmentView: lazyPage(() => import('./assessment/AssessmentView')),
    ReportFormView: report('ReportFormView'),
  },
  reducers: {},
} satisfies FeatureRegistry;

/** The progress and the costs of the design work of all projects. */
const designDashboard = {
  pages: { PellovDashboardPage: mainPage('PellovDashboardPage') },
  views: {
    PellovDashboardCarouselView: design('PellovDashboardCarouselView'),
    PellovDashboardView: design('PellovDashboardView'),
  },
  reducers: {},
} satisfies FeatureRegistry;

/** News of the enterprise, and warnings about devices that are offline. */
const newsDashboard = {
  pages: { NewModalPage: mainPage('NewModalPage') },
  views: {
    NewsCarouselView: news('NewsCarouselView'),
    SectionNewsCarouselView: news('SectionNewsCarouselView'),
    NewsScrollView: news('NewsScrollView'),
    NewsContentView: news('NewsContentView'),
    DeviceWarningInfoView: news('DeviceWarningInfoView'),
    DeviceWarningCarouselView: news('DeviceWarningCarouselView'),
  },
  reducers: {},
} satisfies FeatureRegistry;

/**
 * The keys are the feature names that the edition lists, so they have to change together with that
 * list. The exported array follows the edition's order, not the order here.
 */
const customers = { planTracking, designDashboard, newsDashboard };

/** Features that were built for single customers, as far as this edition contains them. */
export const dashboards = EditionConfig.customerFeatures().map((name) => customers[name]);
