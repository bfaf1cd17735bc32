/** The pages of the hub, which are loaded together when the first of them opens. */
export {
  InspectionFormsConditionPage,
  MeasurementConditionPage,
  QualityConditionPage,
  SecurityConditionPage,
} from './condition/ConditionPage';
export { OfflineDownloadPage } from './downloads/OfflineDownloadPage';
export { OfflineAsyncPage } from './OfflineAsyncPage';
export { OfflineManagePage } from './OfflineManagePage';
export {
  InspectionFormsConditionRecordPage,
  MeasurementConditionRecordPage,
  QualityRecordPage,
  SecurityRecordPage,
} from './StoredBillsPage';
