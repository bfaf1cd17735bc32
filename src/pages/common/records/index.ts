/** What shows any record, whatever its feature: the pages around it, its rows and history, and its card in a list. */
export { CardAction, CardFoot } from './CardActions';
export { DetailFrame } from './DetailFrame';
export { DoneView } from './DoneView';
export { FootBar } from './FootBar';
export { FormView } from './FormView';
export { HistoryEntry, type HistoryStep } from './HistoryEntry';
export { InfoHeading } from './InfoHeading';
export { InfoRows } from './InfoRows';
export { type InfoRow, InspectionInfoRowView } from './InspectionInfoRowView';
export { InspectionProgressItemView } from './InspectionProgressItemView';
export { ModulePage, type ModuleTab } from './ModulePage';
export { Notice } from './Notice';
export { CardHeader, RecordCard, type StateColours, StateTag } from './RecordCard';
export { type ActionTable, actionsIn, type Offer, type RecordAction, removal, runAction } from './recordActions';
export { StateBand } from './StateBand';
export { Folded, type StepButton, StepPage, type StepPageProps, type StepSettings, StepView } from './StepPage';
export { submission } from './submission';
export { type RecordFormOptions, useRecordForm } from './useRecordForm';
