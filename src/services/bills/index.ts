export * from './billRequests';
export type { BillFilter } from './filter';
export { getPlacedBills } from './placed';
export * from './records';
export { billSlots } from './slots';
