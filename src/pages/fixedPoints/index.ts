import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const assignment = lazyParts(() => import('./assignment'));

/** Places on site that are visited again and again: who was there shows it by the code that hangs there. */
export const fixedPoints: FeatureRegistry = {
  pages: {
    FixPointInspectionListPage: lazyPage(() => import('./list/FixPointInspectionListPage')),
    FixPointInspectionDetailPage: lazyPage(() => import('./detail/FixPointInspectionDetailPage')),
    CreateFixPointInspectionPage: lazyPage(() => import('./record/CreateFixPointInspectionPage')),
    CreateFixPointInspectionResultPage: lazyPage(() => import('./record/CreateFixPointInspectionResultPage')),
    ScanCodeErrorReportPage: lazyPage(() => import('./record/ScanCodeErrorReportPage')),
    FixPointInspectionAssignmentPage: assignment('FixPointInspectionAssignmentPage'),
  },
  views: {
    FixPointInspectionBatchAssignmentView: assignment('FixPointInspectionBatchAssignmentView'),
    FixPointInspectionAssignmentDataView: assignment('FixPointInspectionAssignmentDataView'),
    FixPointInspectionListAssignmentCell: assignment('FixPointInspectionListAssignmentCell'),
  },
  reducers: {},
};
