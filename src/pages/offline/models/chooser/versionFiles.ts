import { DOCTYPE_MODEL, type DocType } from '#/core/constants';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import {
  BimFileChooserPageUtil,
  BlueprintOfflineStore,
  ModelOfflineStore,
  managerOf,
  OfflineProjectDataStore,
  type StoredFile,
} from '#/offline/models';
import { noNetworkError } from '#/transport/deadLine';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';
import { type ChooserParams, latestOf } from '../params';
import { fetchVersion } from '../stages';

interface VersionPlace {
  docType: DocType;
  baseUrl: string;
  versionId?: Id;
  /** Whether the list on the device is sufficient, so that the server need not be asked. */
  isKnown: boolean;
  /** Uses the list on the device after any error, not only if the server does not answer. */
  downloadedPage?: boolean;
}

/** Loads all files of a version from the server, stores the list, and requests the packages for later downloads. */
const refresh = async ({ docType, baseUrl }: VersionPlace, versionId: Id): Promise<StoredFile[]> => {
  // The list belongs to the present user and project, even if another one is there when it arrives.
  const store = new OfflineProjectDataStore();
  const orders = docType === DOCTYPE_MODEL ? new ModelOfflineStore() : new BlueprintOfflineStore();
  const { projectId } = store;
  const files = await BimFileChooserPageUtil.downloadModelAndBlueprint(projectId, versionId, docType, baseUrl);
  await store.setModelList(projectId, versionId, files, baseUrl);
  orders.updateModelOfflineStatus(versionId, files).catch((error) => logError('packages to be made', error));
  return files;
};

/** All files of a version. */
export const loadFiles = async (place: VersionPlace): Promise<StoredFile[]> => {
  const { versionId, baseUrl, isKnown, downloadedPage } = place;
  if (!versionId) return [];
  const known = async () => new OfflineProjectDataStore().getModelList(storage.loadProject(), versionId, baseUrl);
  if (isKnown) return (await known()) ?? [];
  try {
    if (!reachesServer()) throw noNetworkError();
    return await refresh(place, versionId);
  } catch (error) {
    const list = downloadedPage || isUnanswered(error) ? await known() : null;
    if (!list) throw error;
    logError('the files of a version', error);
    return list;
  }
};

/** The versions to choose from, and the one that is shown first. */
export const loadVersions = async (params: ChooserParams & { baseUrl: string }) => {
  const { version, versionList, docType, baseUrl, downloadedPage } = params;
  const versions = versionList ?? (await fetchVersion(baseUrl));
  const first = downloadedPage ? await managerOf(docType).getDefaultVersion(versions) : latestOf(versions);
  return { versions, shown: version ?? first };
};
