import { LocalDataCacheProject, type ProjectPlace } from '#/core/kept/localDataCache';

export { LocalDataCacheProject, presentProject } from '#/core/kept/localDataCache';

const ALLOWED = 'worksOffline';

/**
 * Whether the user may work offline in the project, as far as the device knows. The server returns this each time the
 * project is entered.
 */
export const mayWorkOffline = (): boolean => Boolean(LocalDataCacheProject.getProjectData(ALLOWED, false));
export const allowOffline = (allowed: boolean): void => LocalDataCacheProject.setProjectData(ALLOWED, allowed);

const CACHED = 'isCached';

/** Whether the user has prepared the project for a day offline, and has not cleared the device since. */
export const isProjectCached = (): boolean => Boolean(LocalDataCacheProject.getProjectData(CACHED, false));
export const setProjectCached = (cached: boolean, place?: ProjectPlace): void =>
  LocalDataCacheProject.setProjectData(CACHED, cached, place);

const CLEARED = 'hasClearedBasicData';

/** Whether the user has removed the project's basic data from the device. The user then has to download them again. */
export const isBasicDataCleared = (place?: ProjectPlace): boolean =>
  Boolean(LocalDataCacheProject.getProjectData(CLEARED, false, place));
export const setBasicDataCleared = (cleared: boolean): void => LocalDataCacheProject.setProjectData(CLEARED, cleared);
