import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { buildingsPath } from '#/services/buildings';
import { type DocVersion, getHistoryVersions } from '#/services/documents';
import { floorMappingsPath } from '#/services/models';
import type { RequestOptions } from '#/transport/request';
import type { Bring } from '../projectQueues/bringing';
import { OfflineProjectDataStore } from './OfflineProjectDataStore';
import { loadVersionFiles } from './versionFiles';

/** The versions of a store of drawings or models as the server has them now, which the device remembers. */
export const storeVersions = async (
  baseUrl: string,
  store = new OfflineProjectDataStore(),
  options?: RequestOptions,
): Promise<readonly DocVersion[]> => {
  const { projectId } = store;
  const versions = await getHistoryVersions(projectId, baseUrl, options);
  await store.setModelVersions(projectId, baseUrl, versions);
  // Without a network forms look there for what is downloaded now.
  const released = versions.find((version) => version.released);
  if (released) storage.setLatestVersionId(projectId, released.versionId, baseUrl);
  return versions;
};

/** The same, with everything that lies in the latest release. A list that does not come leaves the former one. */
export const storeLatestFiles = async (baseUrl: string, store: OfflineProjectDataStore): Promise<void> => {
  const { projectId } = store;
  const options = { forceFetch: true };
  const released = (await storeVersions(baseUrl, store, options)).find((version) => version.released);
  if (!released) return;
  const { versionId } = released;
  const files = await loadVersionFiles(projectId, versionId, baseUrl, options);
  await store.setModelList(projectId, versionId, files, baseUrl);
};

/** From which elements of the latest models a building's floors are known. */
export const keepFloorMappings = async (projectId: Id, bring: Bring): Promise<void> => {
  const versionId = storage.getLatestVersionId(projectId);
  if (!versionId) return;
  for (const { id } of await bring<{ id: Id }[]>(buildingsPath(projectId))) {
    await bring(floorMappingsPath(projectId, versionId, id));
  }
};
