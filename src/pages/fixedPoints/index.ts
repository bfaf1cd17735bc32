import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const assignment = lazyParts(() => import('./assignment'));
const cell = lazyParts(() => import('./list/FixPointInspectionListCell'));

/** Places on site that are visited again and again: who was there shows it by the code that hangs there. */
export const fixedPoints = {
  pages: {
    FixPointInspectionListPage: lazyPage(() => import('./list/FixPointInspectionListPage')),
    FixPointInspectionDetailPage: lazyPage(() => import('./detail/FixPointInspectionDetailPage')),
    CreateFixPointInspectionPage: lazyPage(() => import('./record/CreateFixPointInspectionPage')),
    CreateFixPointInspectionResultPage: lazyPage(() => import('./record/CreateFixPointInspectionResultPage')),
    ScanCodeErrorReportPage: lazyPage(() => import('./record/ScanCodeErrorReportPage')),
    FixPointInspectionAssignmentPage: assignment('FixPointInspectionAssignmentPage'),
  },
  views: {
    /** To-dos draw it too. */
    FixPointInspectionListCell: cell('FixPointInspectionListCell'),
    FixPointInspectionBatchAssignmentView: assignment('FixPointInspectionBatchAssignmentView'),
    FixPointInspectionAssignmentDataView: assignment('FixPointInspectionAssignmentDataView'),
    FixPointInspectionListAssignmentCell: assignment('FixPointInspectionListAssignmentCell'),
  },
  reducers: {},
} satisfies FeatureRegistry;
