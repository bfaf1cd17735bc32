/** What shows any record, whatever its feature: the pages around it, its rows and history, and its card in a list. */
export { DetailFrame } from './DetailFrame';
export { type FootAction, FootBar } from './FootBar';
export { HistoryEntry, type HistoryStep } from './HistoryEntry';
export { InfoRows } from './InfoRows';
export { type InfoRow, InspectionInfoRowView } from './InspectionInfoRowView';
export { InspectionProgressItemView } from './InspectionProgressItemView';
export { ModulePage, type ModuleTab } from './ModulePage';
export { BillCard } from './RecordCard';
export { FollowUpForm, FollowUpFrame } from './StepPage';
