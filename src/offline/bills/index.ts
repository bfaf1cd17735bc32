export { answerFromBills } from './answers';
export type { BillJob } from './BillJob';
export { type BillKind, dataTypes } from './BillStore';
export { beginJob } from './beginJob';
export {
  billJobs,
  billsHere,
  cancelJob,
  clearBills,
  continueDownloads,
  isDone,
  isJobActive,
  isJobOpen,
  jobsOf,
  pauseJob,
  startJob,
} from './billJobs';
export { formsHere } from './inspectionForms';
export { keepRenewing } from './memory';
export { detailAfter, localRecord, waitingForms } from './waitingForms';
