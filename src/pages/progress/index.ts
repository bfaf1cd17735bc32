/*
 * Registers the progress pages and views under the names by which the rest of the app opens them.
 * Each entry wraps a dynamic import, so this index refers to the screens without importing them
 * statically. The keys are what callers pass when they navigate, such as GraphicProgressReportPage
 * in the stage page, so a renamed key breaks them without an error at the import.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/**
 * Held in a constant because two page names share this one component.
 */
const GraphicProgressDetailPage = lazyPage(() => import('./GraphicProgressDetailPage'));
/**
 * Both filter views come from one module and are picked from it by name.
 */
const filterBars = lazyParts(() => import('./summary/filterBars'));

/** The progress of the buildings, floor by floor. */
export const progress = {
  pages: {
    GraphicProgressBuildingFloorPage: lazyPage(() => import('./floors/GraphicProgressBuildingFloorPage')),
    GraphicProgressDetailPage,
    GraphicProgressDetailSimplePage: GraphicProgressDetailPage,
    GraphicProgressMoreListPage: lazyPage(() => import('./GraphicProgressMoreListPage')),
    GraphicProgressReportPage: lazyPage(() => import('./floors/GraphicProgressReportPage')),
    GraphicProgressStagePage: lazyPage(() => import('./floors/GraphicProgressStagePage')),
  },
  views: {
    GraphicProgressAddView: lazyPage(() => import('./GraphicProgressAddView')),
    GraphicProgressBuildingSummaryFilterView: filterBars('GraphicProgressBuildingSummaryFilterView'),
    GraphicProgressBuildingSummaryView: lazyPage(() => import('./summary/GraphicProgressBuildingSummaryView')),
    GraphicProgressCellView: lazyPage(() => import('./GraphicProgressCellView')),
    GraphicProgressFormEntryView: lazyPage(() => import('./GraphicProgressFormEntryView')),
    GraphicProgressStageSummary2View: lazyPage(() => import('./summary/GraphicProgressStageSummary2View')),
    GraphicProgressStageSummaryFilterView: filterBars('GraphicProgressStageSummaryFilterView'),
    GraphicProgressStageSummaryView: lazyPage(() => import('./summary/GraphicProgressStageSummaryView')),
  },
  reducers: {},
} satisfies FeatureRegistry;
