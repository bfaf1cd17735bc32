import { DirManager } from '../DirManager';
import { OfflineModelData } from '../dataFolders';
import { packageQueue } from './downloads/OfflinePackageDownloader';
import { BlueprintManagerBase, ModelManagerBase } from './ModelManagerBase';
import { OfflineProjectDataStore } from './OfflineProjectDataStore';
import { BlueprintOfflineStore, ModelOfflineStore } from './requestedPackages';

const managers = () => [new ModelManagerBase(), new BlueprintManagerBase()];

/** The space that the project's drawings and models take on the device, in bytes. */
export const modelsSize = async (): Promise<number> => {
  const megabytes = await Promise.all(managers().map((manager) => manager.getDownloadedModelSize()));
  return megabytes.reduce((sum, size) => sum + size, 0) * 1024 * 1024;
};

/** Deletes the project's drawings and models and all data about them from the device, and cancels their downloads. */
export const clearModels = async (): Promise<void> => {
  const queue = packageQueue();
  const tables = [...managers(), new OfflineProjectDataStore(), new ModelOfflineStore(), new BlueprintOfflineStore()];
  const data = OfflineModelData();
  const folders = new DirManager();
  await queue.load();
  await queue.clearAll(false);
  for (const table of tables) await table.clear();
  await data.clearCache();
  await folders.clear();
};
