export * from './billRequests';
export type { BillFilter } from './filter';
export { type Notice, sendNotice } from './notice';
export { getPlacedBills } from './placed';
export * from './records';
export { billSlots } from './write';
