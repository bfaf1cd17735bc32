export { OfflineFileDownloader } from './OfflineFileDownloader';
export { toastLog } from './toastLog';
