export * from './billRecords';
export * from './billRequests';
export type { BillFilter } from './filter';
export { getPlacedBills } from './placed';
export { billSlots } from './slots';
