export { answerFromBills } from './answers';
export type { BillCondition, BillJob } from './BillJob';
export { type BillKind, BillStore } from './BillStore';
export { beginJob } from './beginJob';
export {
  billJobs,
  cancelJob,
  clearBills,
  finishedJobs,
  isAtWork,
  isDone,
  pauseJob,
  startJob,
} from './billJobs';
export { formsHere } from './inspectionForms';
export { dataTypes, refreshBill } from './refreshBill';
export { waitingForms } from './waitingForms';
