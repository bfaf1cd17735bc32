export { type OfflineDataType, OfflineDataTypes } from './dataTypes';
export { cachePath, rootPath, tenantFolder, tenantMark, userFolder } from './folders';
export {
  type FileDigest,
  LocalData,
  OfflineBasicData,
  OfflineBillData,
  OfflineData,
  OfflineFileData,
  OfflineFormData,
  OfflineTaskData,
} from './OfflineData';
