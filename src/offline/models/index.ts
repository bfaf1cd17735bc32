export { BimFileChooserPageUtil } from './BimFileChooserPageUtil';
export {
  BlueprintPackageDownloader,
  OfflinePackageDownloader,
  packageQueue,
} from './downloads/OfflinePackageDownloader';
export { problemOf } from './downloads/packageTransport';
export { FileTree } from './FileTree';
export { BlueprintManagerBase, ModelManagerBase, managerOf } from './ModelManagerBase';
export { ModelTreeManager, type ModelTrees } from './ModelTreeManager';
export { OfflineProjectDataStore, projectDataKeys, type StoredFile } from './OfflineProjectDataStore';
export { openModels } from './openModels';
export { type PackageRow, Packages, packageKey, type UpdateState } from './Packages';
export { BlueprintOfflineStore, isSupportOfflineZip, ModelOfflineStore } from './packageOrders';
export { clearModels, modelsSize } from './storage';
export { keepFloorMappings, storeLatestFiles, storeVersions } from './storeVersions';
