/** Views for records of all features: their pages, rows, history and cards. */

export { FootBar } from '#/widgets/buttons/FootBar';
export {
  type ActionTable,
  actionsIn,
  deleteAction,
  type Offer,
  type RecordAction,
  runAction,
} from '#/widgets/buttons/recordActions';
export { Notice } from '#/widgets/Notice';
export { InfoHeading } from '#/widgets/rows/InfoHeading';
export { CardAction, CardFoot } from './CardActions';
export { AboveBar, CreateBar } from './CreateBar';
export { DetailFrame } from './DetailFrame';
export { DoneView } from './DoneView';
export { FormView } from './form/FormView';
export { handOverQuestion } from './form/handOverQuestion';
export { ObsoleteForm } from './form/ObsoleteForm';
export { roundAfter } from './form/roundAfter';
export { Folded, type StepButton, StepPage, type StepPageProps, StepView } from './form/StepPage';
export { submitAction } from './form/submitAction';
export { type RecordFormOptions, useRecordForm } from './form/useRecordForm';
export { HistoryEntry, type HistoryStep } from './HistoryEntry';
export { InfoRows } from './InfoRows';
export { type InfoRow, InspectionInfoRowView } from './InspectionInfoRowView';
export { InspectionProgressItemView } from './InspectionProgressItemView';
export { ModulePage, type ModuleTab } from './ModulePage';
export { loadNow, perform } from './perform';
export { CardHeader, RecordCard, type StateColours, StateTag } from './RecordCard';
export { deadlineText, type HeadEntry, RecordHead } from './RecordHead';
export { StateBand } from './StateBand';
export { sendFromCard } from './sendFromCard';
export { useReloadIfOutdated } from './useReloadIfOutdated';
export { WaitingNotice } from './WaitingNotice';
export { waitingActions } from './waitingActions';
