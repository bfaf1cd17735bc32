/** What the features share whose bills are inspected, rectified and reviewed. Each brings a `BillFeature`. */
export { BILLS_CHANGED, billsChanged } from './changes';
export * from './createInfo';
export type { BillFeature, BillTypeTexts } from './feature';
export * from './loadBills';
export * from './permissions';
export { placeOf } from './placeOf';
export { removeBill } from './removeBill';
export * from './sendBill';
export * from './sendFollowUp';
export * from './useBill';
