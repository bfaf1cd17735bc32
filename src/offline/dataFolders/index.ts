export { OfflineDataTypes } from './dataTypes';
export { cachePath, rootPath, tenantFolder, tenantMark, userFolder } from './folders';
export {
  LocalData,
  OfflineBasicData,
  OfflineBillData,
  OfflineData,
  OfflineFileData,
  OfflineFormData,
  OfflineModelData,
  OfflineTaskData,
} from './OfflineData';
