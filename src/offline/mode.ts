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

const ALLOWED = 'worksOffline';

/** Whether the user may work offline in the project, as far as the device knows; the server says so at each entry. */
export const mayWorkOffline = (): boolean => Boolean(LocalDataCacheProject.getProjectData(ALLOWED, false));
export const allowOffline = (allowed: boolean): void => LocalDataCacheProject.setProjectData(ALLOWED, allowed);
