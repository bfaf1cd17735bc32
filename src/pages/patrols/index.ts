import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const detailPage = lazyParts(() => import('./detail/detailPages'));
const filterBar = lazyParts(() => import('./filterBar/StageFilterBarView'));
const addView = lazyParts(() => import('./create/addViews'));
const listView = lazyParts(() => import('./list'));
const stepView = lazyParts(() => import('./steps/stepViews'));

/** A tab bar can ask for a tab's filter before the code of its view is loaded. */
const filterTab = listView('PatrolInspectionTabItemView');
const showFilter: typeof import('./list').showPatrolFilter = async (...asked) => {
  await filterTab.preload();
  return (await import('./list')).showPatrolFilter(...asked);
};

/** A company's patrols: their findings, the rectification and its review. */
export const patrol = {
  pages: {
    PatrolInspectionMainPage: listView('PatrolInspectionMainPage'),
    PatrolInspectionAssignmentPage: listView('PatrolInspectionAssignmentPage'),
    PatrolInspectionFormPage: lazyPage(() => import('./PatrolInspectionFormPage')),
    PatrolInspectionDetailPage: detailPage('PatrolInspectionDetailPage'),
    PatrolInspectionOtherDetailPage: detailPage('PatrolInspectionOtherDetailPage'),
    PatrolInspectionQualityDetailPage: detailPage('PatrolInspectionQualityDetailPage'),
    PatrolInspectionSafetyDetailPage: detailPage('PatrolInspectionSafetyDetailPage'),
    PatrolInspectionEnvironmentDetailPage: detailPage('PatrolInspectionEnvironmentDetailPage'),
  },
  views: {
    StageFilterBarView: filterBar('StageFilterBarView'),
    FormEntryView: listView('FormEntryView'),
    PatrolInspectionQualityAddView: addView('PatrolInspectionQualityAddView'),
    PatrolInspectionOtherAddView: addView('PatrolInspectionOtherAddView'),
    PatrolInspectionSafetyAddView: addView('PatrolInspectionSafetyAddView'),
    PatrolInspectionEnvironmentAddView: addView('PatrolInspectionEnvironmentAddView'),
    PatrolInspectionRectifyView: stepView('PatrolInspectionRectifyView'),
    PatrolInspectionReviewView: stepView('PatrolInspectionReviewView'),
    PatrolInspectionAssignmentCellView: listView('PatrolInspectionAssignmentCellView'),
    PatrolInspectionBatchAssignmentView: listView('PatrolInspectionBatchAssignmentView'),
    PatrolInspectionTabItemView: Object.assign(filterTab, { showFilter }),
  },
  reducers: {},
} satisfies FeatureRegistry;
