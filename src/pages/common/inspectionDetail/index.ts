/** How a record with its history is shown: the page around it, its rows, and the steps that were taken. */
export { BillDetailPage, type BillDetailParams, type BillPageProps } from './BillDetailPage';
export { BillHistory } from './BillHistory';
export { DetailFrame } from './DetailFrame';
export { type FootAction, FootBar } from './FootBar';
export { HistoryEntry, type HistoryStep } from './HistoryEntry';
export { InfoRows } from './InfoRows';
export { type InfoRow, InspectionInfoRowView } from './InspectionInfoRowView';
export { InspectionProgressItemView } from './InspectionProgressItemView';
export { placeRows, taskRow } from './linkRows';
export { peopleRows, practiceRows } from './peopleRows';
