import { type FeatureRegistry, lazyPage, lazyParts } from '#/core/registry';

const assignment = lazyParts(() => import('./assignment'));
const cell = lazyParts(() => import('./list/FixPointInspectionListCell'));

/** Points on site that are visited regularly. Users scan the code at the point to prove that they were there. */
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
    /** Also used by the list of to-dos. */
    FixPointInspectionListCell: cell('FixPointInspectionListCell'),
    FixPointInspectionBatchAssignmentView: assignment('FixPointInspectionBatchAssignmentView'),
    FixPointInspectionAssignmentDataView: assignment('FixPointInspectionAssignmentDataView'),
    FixPointInspectionListAssignmentCell: assignment('FixPointInspectionListAssignmentCell'),
  },
  reducers: {},
} satisfies FeatureRegistry;
