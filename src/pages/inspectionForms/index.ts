import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

/** Forms for places on site where work may continue only after each procedure was checked. */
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
