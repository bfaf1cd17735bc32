import { LocalDataCacheProject, type ProjectPlace } from '#/core/kept/localDataCache';

export { LocalDataCacheProject, presentProject } from '#/core/kept/localDataCache';

const ALLOWED = 'worksOffline';

/** Whether the user may work offline in the project, as far as the device knows; the server says so at each entry. */
export const mayWorkOffline = (): boolean => Boolean(LocalDataCacheProject.getProjectData(ALLOWED, false));
export const allowOffline = (allowed: boolean): void => LocalDataCacheProject.setProjectData(ALLOWED, allowed);

const CACHED = 'isCached';

/** Whether the user has made the project ready for a day without a network, and has not cleaned the device since. */
export const isProjectCached = (): boolean => Boolean(LocalDataCacheProject.getProjectData(CACHED, false));
export const setProjectCached = (cached: boolean, place?: ProjectPlace): void =>
  LocalDataCacheProject.setProjectData(CACHED, cached, place);

const CLEARED = 'hasClearedBasicData';

/** Whether the user has taken the project's basic data off the device; he fetches them again himself then. */
export const isBasicDataCleared = (): boolean => Boolean(LocalDataCacheProject.getProjectData(CLEARED, false));
export const setBasicDataCleared = (cleared: boolean): void => LocalDataCacheProject.setProjectData(CLEARED, cleared);
