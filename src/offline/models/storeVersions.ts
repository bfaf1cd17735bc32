import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { getPmbasicBuildings } from '#/services/buildings';
import { type DocVersion, getHistoryVersions } from '#/services/documents';
import { floorMappingsJobsResult } from '#/services/models';
import { OfflineProjectDataStore } from './OfflineProjectDataStore';
import { loadVersionFiles } from './versionFiles';

/** The versions of a store of drawings or models as the server has them, which the device remembers. */
export const storeVersions = async (projectId: Id, baseUrl: string): Promise<readonly DocVersion[]> => {
  const store = new OfflineProjectDataStore();
  const versions = await getHistoryVersions(projectId, baseUrl);
  await store.setModelVersions(projectId, baseUrl, versions);
  // Without a network forms look there for what is downloaded now.
  const released = versions.find((version) => version.released);
  if (released && sameId(store.projectId, projectId)) {
    storage.setLatestVersionId(projectId, released.versionId, baseUrl);
  }
  return versions;
};

/** The same, with everything that lies in the latest release. A list that does not come leaves the former one. */
export const storeLatestFiles = async (projectId: Id, baseUrl: string): Promise<void> => {
  const store = new OfflineProjectDataStore();
  const released = (await storeVersions(projectId, baseUrl)).find((version) => version.released);
  if (!released) return;
  const { versionId } = released;
  await store.setModelList(projectId, versionId, await loadVersionFiles(projectId, versionId, baseUrl), baseUrl);
};

/** From which elements of the latest models a building's floors are known; asking for it keeps it. */
export const keepFloorMappings = async (projectId: Id): Promise<void> => {
  const versionId = storage.getLatestVersionId(projectId);
  if (!versionId) return;
  for (const { id } of await getPmbasicBuildings(projectId)) await floorMappingsJobsResult(projectId, versionId, id);
};
