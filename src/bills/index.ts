/**
 * The shared code for features whose bills are inspected, rectified and reviewed. Each feature provides a
 * `BillFeature`.
 */

export { placeOf } from '#/choosers/places/placeOf';
export { billActions } from './actions/billActions';
export { createBill, newBill, openBill } from './actions/openBill';
export * from './actions/permissions';
export { removeBill } from './actions/removeBill';
export { billsChanged } from './changes';
export * from './createInfo';
export type { BillFeature } from './feature';
export * from './loadBills';
export * from './sendBill';
export * from './sendFollowUp';
export * from './useBill';
