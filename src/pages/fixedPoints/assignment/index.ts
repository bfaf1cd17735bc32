export { FixPointInspectionAssignmentDataView } from './FixPointInspectionAssignmentDataView';
export { FixPointInspectionAssignmentPage } from './FixPointInspectionAssignmentPage';
export { FixPointInspectionBatchAssignmentView } from './FixPointInspectionBatchAssignmentView';
export { FixPointInspectionListAssignmentCell } from './FixPointInspectionListAssignmentCell';
