export * from './billRequests';
export type { BillFilter } from './filter';
export * from './records';
export { billSlots } from './write';
