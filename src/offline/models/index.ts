export { BimFileChooserPageUtil } from './BimFileChooserPageUtil';
export { clearModels, modelsSize } from './clearModels';
export {
  BlueprintPackageDownloader,
  OfflinePackageDownloader,
  packageQueue,
} from './downloads/OfflinePackageDownloader';
export { problemOf } from './downloads/packageTransport';
export { FileTree } from './FileTree';
export { ModelManagerBase, managerOf } from './ModelManagerBase';
export { ModelTreeManager } from './ModelTreeManager';
export { OfflineProjectDataStore, type StoredFile } from './OfflineProjectDataStore';
export { openModels } from './openModels';
export { Packages } from './Packages';
export { BlueprintOfflineStore, isSupportOfflineZip, ModelOfflineStore } from './requestedPackages';
export { keepFloorMappings, storeLatestFiles, storeVersions } from './storeVersions';
