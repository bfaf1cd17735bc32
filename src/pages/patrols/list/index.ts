/** The lists of patrol records, and their filters. */
export {
  PatrolInspectionAssignmentCellView,
  PatrolInspectionAssignmentPage,
  PatrolInspectionBatchAssignmentView,
} from './assignment';
export { FormEntryView } from './FormEntryView';
export { PatrolInspectionMainPage } from './PatrolInspectionMainPage';
export { PatrolInspectionTabItemView } from './PatrolInspectionTabItemView';
export { showPatrolFilter } from './patrolFilter';
