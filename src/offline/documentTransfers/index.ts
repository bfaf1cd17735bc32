export {
  documentsChanged,
  FileTask,
  fileTask,
  resumeTransfers,
  type TransferPlace,
  transferLockName,
} from './FileTask';
export { type FileTaskItem, isFinished, isRunning, isWaiting, TASK_ITEM_STATUS, toShowStatus } from './FileTaskItem';
export { withOwnNames } from './ownNames';
export { clearDownloaded, downloadedDocuments, downloadedSize, findEarlier, type Transport } from './transferFile';
