export { answerFromBills } from './answers';
export type { BillJob } from './BillJob';
export { type BillKind, dataTypes } from './BillStore';
export { beginJob } from './beginJob';
export {
  billJobs,
  billsHere,
  cancelJob,
  clearBills,
  goOnWithJobs,
  isAtWork,
  isDone,
  isJobOpen,
  jobsOf,
  pauseJob,
  startJob,
} from './billJobs';
export { formsHere } from './inspectionForms';
export { keepRenewing } from './memory';
export { detailAfter, madeHere, waitingForms } from './waitingForms';
