export { BimFileChooserPageUtil } from './BimFileChooserPageUtil';
export { BlueprintManagerBase, ModelManagerBase, managerOf } from './ModelManagerBase';
export { ModelTreeManager, type ModelTrees } from './ModelTreeManager';
export { OfflineProjectDataStore, projectDataKeys, type StoredFile } from './OfflineProjectDataStore';
export { type PackageRow, packageKey, type UpdateState } from './Packages';
export { BlueprintOfflineStore, isSupportOfflineZip, ModelOfflineStore } from './packageOrders';
