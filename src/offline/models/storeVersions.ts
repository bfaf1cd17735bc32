import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { buildingsPath } from '#/services/buildings';
import { type DocVersion, getHistoryVersions } from '#/services/documents';
import { floorMappingsPath } from '#/services/models';
import type { RequestOptions } from '#/transport/request';
import type { LoadAndStore } from '../projectQueues/storingReplies';
import { loadVersionFiles } from './loadVersionFiles';
import type { OfflineProjectDataStore } from './OfflineProjectDataStore';

/** A copy of an earlier reply could make an outdated version the latest one. */
const onlyServer: RequestOptions = { forceFetch: true };

/** Loads the versions of a store of drawings or models from the server, and stores them on the device. */
export const storeVersions = async (
  baseUrl: string,
  store: OfflineProjectDataStore,
): Promise<readonly DocVersion[]> => {
  const { projectId } = store;
  const versions = await getHistoryVersions(projectId, baseUrl, onlyServer);
  await store.setModelVersions(projectId, baseUrl, versions);
  // Without a network, forms look for downloaded files in this version.
  const released = versions.find((version) => version.released);
  if (released) storage.setLatestVersionId(projectId, released.versionId, baseUrl);
  return versions;
};

/** The same, with all files of the latest release. If the list cannot be loaded, the stored one stays. */
export const storeLatestFiles = async (baseUrl: string, store: OfflineProjectDataStore): Promise<void> => {
  const { projectId } = store;
  const released = (await storeVersions(baseUrl, store)).find((version) => version.released);
  if (!released) return;
  const { versionId } = released;
  const files = await loadVersionFiles(projectId, versionId, baseUrl, onlyServer);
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
