/** The lists of what patrols found, and what narrows them. */
export {
  PatrolInspectionAssignmentCellView,
  PatrolInspectionAssignmentPage,
  PatrolInspectionBatchAssignmentView,
} from './assignment';
export { FormEntryView } from './FormEntryView';
export { PatrolInspectionMainPage } from './PatrolInspectionMainPage';
export { PatrolInspectionTabItemView } from './PatrolInspectionTabItemView';
export { showPatrolFilter } from './patrolFilter';
