export { FixPointOfflineStore, type Submission } from './FixPointOfflineStore';
export { asyncFixPoint, downloadList, keepSendingFixPoints } from './syncFixPoints';
