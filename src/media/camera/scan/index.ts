export { ScanNoResultPage } from './ScanNoResultPage';
export { QrScanAndTakePicturePage, ScanPage } from './ScanPage';
