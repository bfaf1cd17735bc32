import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { LocalDataCacheProject } from '#/services/localDataCache';

export { LocalDataCache, LocalDataCacheModule, LocalDataCacheProject } from '#/services/localDataCache';

const KEY = 'offlineModal';

/** The current project works from downloaded data and queues what it writes. */
export const isOfflineModal = (): boolean =>
  isWebClient() ? Boolean(storage.isOfflineModal) : Boolean(LocalDataCacheProject.getProjectData(KEY, false));

/** In the web edition the mode ends with the page. */
export const setOfflineModal = (offline = false): void => {
  if (isWebClient()) storage.isOfflineModal = offline;
  else LocalDataCacheProject.setProjectData(KEY, offline);
};
