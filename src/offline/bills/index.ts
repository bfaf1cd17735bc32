export { answerFromBills } from './answers';
export { detailAfter, localRecord, waitingForms } from './billsWithForms';
export type { BillJob } from './downloads/BillJob';
export { type BillKind, dataTypes } from './downloads/BillStore';
export { beginJob } from './downloads/beginJob';
export {
  billJobs,
  cancelJob,
  clearBills,
  continueDownloads,
  currentDownloads,
  isDone,
  isJobActive,
  isJobOpen,
  jobsOf,
  pauseJob,
  startJob,
} from './downloads/billJobs';
export { offlineForms } from './inspectionForms';
export { keepRenewing } from './knownRecords';
