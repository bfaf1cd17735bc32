import { type Id, sameId } from '#/core/ids';
import { bimFileSlots } from '#/services/bimFiles';
import { storedFolderSlots } from '#/services/documents';
import { type StoredModels, storedModelSlots } from '#/services/models';
import { downloadedDocuments } from '../documentTransfers';
import { packageQueue } from './downloads/OfflinePackageDownloader';
import { FileTree } from './FileTree';
import { BlueprintManagerBase, ModelManagerBase, managerOf } from './ModelManagerBase';
import { OfflineProjectDataStore } from './OfflineProjectDataStore';

/** The device's data about models, for pages that work without a network. */
const storedModels: StoredModels = {
  getModelElementProperty: async (...element) =>
    (await new OfflineProjectDataStore().getModelElementProperty(...element)) ?? undefined,
  searchModuleBlueprint: async (projectId, _versionId, name, suffix) => {
    const manager = suffix === 'rvt' ? new ModelManagerBase() : new BlueprintManagerBase();
    return { data: await manager.searchModuleBlueprint(projectId, name) };
  },
};

/**
 * Call this when a project is entered. It makes the drawings and models on the device available, and continues
 * interrupted downloads.
 */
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
  const treeOf = async (versionId: Id, base: string) => {
    const managers = [new ModelManagerBase(), new BlueprintManagerBase()];
    const isPaper = await downloadedDocuments();
    // Design stages have stores of their own. A version has either drawings or models, so both managers can be asked.
    const files = await Promise.all(
      managers.map((one) => one.getDownloadedModelListByVersion(one.projectId, versionId, base, isPaper)),
    );
    return new FileTree(files.flat());
  };
  storedFolderSlots.getChildren = async (versionId, folderId, base) =>
    (await treeOf(versionId, base)).childrenOf(folderId);
  storedFolderSlots.getFile = async (versionId, fileId, base) =>
    (await treeOf(versionId, base)).files.find((file) => sameId(file.fileId, fileId));
  const queue = packageQueue();
  await queue.load();
  // Finished packages are in a table of their own, so the queue need not keep them.
  await queue.clearAll(true);
  queue.runTask();
};
