import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { LocalDataCacheProject } from '#/services/kept/localDataCache';
import { OfflineStateUtil } from '#/services/network/OfflineStateUtil';

export { LocalDataCache, LocalDataCacheProject } from '#/services/kept/localDataCache';

const KEY = 'offlineModal';

/** Whether the user has taken the current project offline. */
export const isProjectOffline = (): boolean =>
  isWebClient() ? Boolean(storage.isOfflineModal) : Boolean(LocalDataCacheProject.getProjectData(KEY, false));

/** The client works from downloaded data and queues what it writes: in this project, or wherever the user is. */
export const isOfflineModal = (): boolean => !OfflineStateUtil.isOnLine() || isProjectOffline();

/** In the web edition the mode ends with the page. */
export const setOfflineModal = (offline = false): void => {
  if (isWebClient()) storage.isOfflineModal = offline;
  else LocalDataCacheProject.setProjectData(KEY, offline);
};

const ALLOWED = 'worksOffline';

/** Whether the user may work offline in the project, as far as the device knows; the server says so at each entry. */
export const mayWorkOffline = (): boolean => Boolean(LocalDataCacheProject.getProjectData(ALLOWED, false));
export const allowOffline = (allowed: boolean): void => LocalDataCacheProject.setProjectData(ALLOWED, allowed);

const CACHED = 'isCached';

/** Whether the user has made the project ready for a day without a network, and has not cleaned the device since. */
export const isProjectCached = (): boolean => Boolean(LocalDataCacheProject.getProjectData(CACHED, false));
export const setProjectCached = (cached: boolean): void => LocalDataCacheProject.setProjectData(CACHED, cached);
