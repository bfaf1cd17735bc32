export { downloadList } from './downloadFixPoints';
export { FixPointOfflineStore, type Submission } from './FixPointOfflineStore';
export { asyncFixPoint, keepSendingFixPoints } from './syncFixPoints';
