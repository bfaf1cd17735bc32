/** The hub's pages, which load in one go with the first of them. */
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
