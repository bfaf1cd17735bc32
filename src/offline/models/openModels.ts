import { bimFileSlots } from '#/services/bimFiles';
import { storedFolderSlots } from '#/services/documents';
import { type StoredModels, storedModelSlots } from '#/services/models';
import { downloadedDocuments } from '../documentTransfers';
import { packageQueue } from './downloads/OfflinePackageDownloader';
import { FileTree } from './FileTree';
import { BlueprintManagerBase, ModelManagerBase, managerOf } from './ModelManagerBase';
import { OfflineProjectDataStore } from './OfflineProjectDataStore';

/** What the device knows of models, for whoever asks without a network. */
const storedModels: StoredModels = {
  getModelElementProperty: async (...element) =>
    (await new OfflineProjectDataStore().getModelElementProperty(...element)) ?? undefined,
  searchModuleBlueprint: async (projectId, _versionId, name, suffix) => {
    const manager = suffix === 'rvt' ? new ModelManagerBase() : new BlueprintManagerBase();
    return { data: await manager.searchModuleBlueprint(projectId, name) };
  },
};

/** For whoever enters a project: drawings and models on the device are found, and those on their way to it go on. */
export const openModels = async (): Promise<void> => {
  Object.assign(storedModelSlots, storedModels);
  bimFileSlots.getDownloaded = (docType, projectId, base) => managerOf(docType).getDownloadedModelList(projectId, base);
  storedFolderSlots.getVersions = (base) => {
    const data = new OfflineProjectDataStore();
    return data.getModelVersions(data.projectId, base);
  };
  storedFolderSlots.getRoot = async (versionId, base) => {
    const data = new OfflineProjectDataStore();
    const { root } = new FileTree((await data.getModelList(data.projectId, versionId, base)) ?? []);
    return root === undefined ? undefined : { fileId: root, name: '' };
  };
  storedFolderSlots.getChildren = async (versionId, folderId, base) => {
    const managers = [new ModelManagerBase(), new BlueprintManagerBase()];
    const isPaper = await downloadedDocuments();
    // Design stages have stores of their own, and a version is either of drawings or of models.
    const files = await Promise.all(
      managers.map((one) => one.getDownloadedModelListByVersion(one.projectId, versionId, base, isPaper)),
    );
    return new FileTree(files.flat()).childrenOf(folderId);
  };
  const queue = packageQueue();
  await queue.load();
  // What has arrived stands in a table of its own.
  await queue.clearAll(true);
  queue.runTask();
};
