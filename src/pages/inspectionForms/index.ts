import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/** Places whose work may only go on once somebody has checked each procedure. */
export const inspectionForms = {
  pages: {
    InspectionFormModulePage: lazyPage(() => import('./list/InspectionFormModulePage')),
    InspectionFormPage: lazyPage(() => import('./list/InspectionFormPage')),
    InspectionFormNewPage: lazyPage(() => import('./form/InspectionFormNewPage')),
    InspectionFormDetailPage: lazyPage(() => import('./form/InspectionFormDetailPage')),
    InspectionFormRecordPage: lazyPage(() => import('./record/InspectionFormRecordPage')),
    InspectionFormRecordHistoryPage: lazyPage(() => import('./history/InspectionFormRecordHistoryPage')),
    InspectionFormUserSelectorPage: lazyPage(() => import('./list/InspectionFormUserSelectorPage')),
  },
  views: {
    InspectionFormListItem: lazyParts(() => import('./list/InspectionFormListItem'))('InspectionFormListItem'),
  },
  reducers: {},
} satisfies FeatureRegistry;
