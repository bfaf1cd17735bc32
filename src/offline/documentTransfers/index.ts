export {
  documentsChanged,
  FileTask,
  fileTask,
  resumeTransfers,
  type TransferPlace,
  transferLockName,
} from './FileTask';
export { type FileTaskItem, isFinished, isRunning, isWaiting, TASK_ITEM_STATUS, toShowStatus } from './FileTaskItem';
export { withFreeNames } from './freeNames';
export { clearDownloaded, downloadedDocuments, downloadedSize, findEarlier, type Transport } from './transferFile';
