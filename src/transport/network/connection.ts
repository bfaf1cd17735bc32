import { useState, useSyncExternalStore } from 'react';
import { LocalDataCacheProject, type ProjectPlace } from '#/core/kept/localDataCache';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { useInOwnProject } from '#/platform/inOwnProject';
import { onChange } from '#/platform/network';
import { isConnected } from './connectivity';

// "Offline" can mean that the server does not respond, that the user has switched the whole client to offline mode, or
// only this project. Choose the function by what you need to know:
//
// - `reachesServer`: can the server respond now? For everything that needs the server, and wherever the device has stored
//   data to show instead. If in doubt, use this one.
// - `worksOffline`: has the user chosen to work offline here, even with a network? For work that waits until he returns.
// - `isOfflineModal`: is only this project offline? It then has its own menu and remains the current project.
// - `isClientOffline`: is the whole client offline? Work that belongs to no single project pauses then.
// - `isConnected` of `connectivity.ts`: is there a network? Only for offering to return to online mode.
//
// Requests check this themselves: if the server cannot be reached, the device answers reads. Background work for any
// project sets `forceFetch` to always ask the server.

const PROJECT_MODE = 'offlineModal';

export const isClientOffline = (): boolean => !storage.getOfflineState();

/** For the current project, or for one that the user is about to open. */
export const isOfflineModal = (place?: ProjectPlace): boolean =>
  Boolean(isWebClient() ? storage.isOfflineModal : LocalDataCacheProject.getProjectData(PROJECT_MODE, false, place));

/** In the web edition, the mode ends when the page is closed. */
export const setOfflineModal = (offline = false): void => {
  if (isWebClient()) storage.isOfflineModal = offline;
  else LocalDataCacheProject.setProjectData(PROJECT_MODE, offline);
};

export const worksOffline = (place?: ProjectPlace): boolean => isClientOffline() || isOfflineModal(place);

export const reachesServer = (): boolean => isConnected() && !worksOffline();

const watch = (listener: () => void) => onChange(listener);

/**
 * Like `reachesServer`, for pages that stay open while the network changes. While another project is open above the page,
 * it does not change.
 */
export const useReachesServer = (): boolean => useInOwnProject(useSyncExternalStore(watch, reachesServer));

/** True from the moment when the server could be reached for the first time. */
export const useHasReachedServer = (): boolean => {
  const reaches = useReachesServer();
  const [hasReached, setReached] = useState(reaches);
  if (reaches && !hasReached) setReached(true);
  return hasReached;
};
