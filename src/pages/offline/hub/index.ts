import { type FeatureRegistry, lazyParts } from '#/core/registry';

const part = lazyParts(() => import('./parts'));

/** Pages that prepare a project for a day without a network. They download basic data, and bills by condition. */
export const offlineHub = {
  pages: {
    OfflineManagePage: part('OfflineManagePage'),
    OfflineDownloadPage: part('OfflineDownloadPage'),
    OfflineAsyncPage: part('OfflineAsyncPage'),
    QualityConditionPage: part('QualityConditionPage'),
    SecurityConditionPage: part('SecurityConditionPage'),
    MeasurementConditionPage: part('MeasurementConditionPage'),
    InspectionFormsConditionPage: part('InspectionFormsConditionPage'),
    QualityRecordPage: part('QualityRecordPage'),
    SecurityRecordPage: part('SecurityRecordPage'),
    MeasurementConditionRecordPage: part('MeasurementConditionRecordPage'),
    InspectionFormsConditionRecordPage: part('InspectionFormsConditionRecordPage'),
  },
  views: {},
  reducers: {},
} satisfies FeatureRegistry;
