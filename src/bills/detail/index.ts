/** The page for a record with its history, its rows, and the steps that were taken. */
export { BillDetailPage, type BillPageProps } from './BillDetailPage';
export { BillDetailView } from './BillDetailView';
export { placeRows, taskRow } from './linkRows';
export { peopleRows, practiceRows, processorRows, readTimeRows } from './peopleRows';
