import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { buildingsPath } from '#/services/buildings';
import { type DocVersion, getHistoryVersions } from '#/services/documents';
import { floorMappingsPath } from '#/services/models';
import type { RequestOptions } from '#/transport/request';
import type { LoadAndStore } from '../projectQueues/storingReplies';
import { loadVersionFiles } from './loadVersionFiles';
import { OfflineProjectDataStore } from './OfflineProjectDataStore';

/** Loads the versions of a store of drawings or models from the server, and stores them on the device. */
export const storeVersions = async (
  baseUrl: string,
  store = new OfflineProjectDataStore(),
  options?: RequestOptions,
): Promise<readonly DocVersion[]> => {
  const { projectId } = store;
  const versions = await getHistoryVersions(projectId, baseUrl, options);
  await store.setModelVersions(projectId, baseUrl, versions);
  // Without a network, forms look for downloaded files in this version.
  const released = versions.find((version) => version.released);
  if (released) storage.setLatestVersionId(projectId, released.versionId, baseUrl);
  return versions;
};

/** The same, with all files of the latest release. If the list cannot be loaded, the stored one stays. */
export const storeLatestFiles = async (baseUrl: string, store: OfflineProjectDataStore): Promise<void> => {
  const { projectId } = store;
  const options = { forceFetch: true };
  const released = (await storeVersions(baseUrl, store, options)).find((version) => version.released);
  if (!released) return;
  const { versionId } = released;
  const files = await loadVersionFiles(projectId, versionId, baseUrl, options);
  await store.setModelList(projectId, versionId, files, baseUrl);
};

/** Stores which elements of the latest models belong to the floors of each building. */
export const keepFloorMappings = async (projectId: Id, bring: LoadAndStore): Promise<void> => {
  const versionId = storage.getLatestVersionId(projectId);
  if (!versionId) return;
  for (const { id } of await bring<{ id: Id }[]>(buildingsPath(projectId))) {
    await bring(floorMappingsPath(projectId, versionId, id));
  }
};
