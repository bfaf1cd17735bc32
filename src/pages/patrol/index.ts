/*
 * Registers the pages and views of patrols by name, and adds no reducers. The modules behind them
 * are named in import functions instead of static imports, so the registry can be read without
 * pulling them in itself.
 */
import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/**
 * The detail pages share one module, so a single loader is made for it and the name passed to it
 * picks the page. The add views and the step views below work the same way.
 */
const detailPage = lazyParts(() => import('./detail/detailPages'));
const addView = lazyParts(() => import('./create/addViews'));
const stepView = lazyParts(() => import('./steps/stepViews'));

/** A company's patrols: what they find, its rectification and its review. */
export const patrol: FeatureRegistry = {
  pages: {
    PatrolInspectionFormPage: lazyPage(() => import('./PatrolInspectionFormPage')),
    PatrolInspectionDetailPage: detailPage('PatrolInspectionDetailPage'),
    PatrolInspectionOtherDetailPage: detailPage('PatrolInspectionOtherDetailPage'),
    PatrolInspectionQualityDetailPage: detailPage('PatrolInspectionQualityDetailPage'),
    PatrolInspectionSafetyDetailPage: detailPage('PatrolInspectionSafetyDetailPage'),
    PatrolInspectionEnvironmentDetailPage: detailPage('PatrolInspectionEnvironmentDetailPage'),
  },
  views: {
    PatrolInspectionQualityAddView: addView('PatrolInspectionQualityAddView'),
    PatrolInspectionOtherAddView: addView('PatrolInspectionOtherAddView'),
    PatrolInspectionSafetyAddView: addView('PatrolInspectionSafetyAddView'),
    PatrolInspectionEnvironmentAddView: addView('PatrolInspectionEnvironmentAddView'),
    PatrolInspectionRectifyView: stepView('PatrolInspectionRectifyView'),
    PatrolInspectionReviewView: stepView('PatrolInspectionReviewView'),
  },
  reducers: {},
};
