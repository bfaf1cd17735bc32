import { useState, useSyncExternalStore } from 'react';
import { LocalDataCacheProject, type ProjectPlace } from '#/core/kept/localDataCache';
import { storage } from '#/core/session';
import { isWebClient } from '#/platform/client';
import { onChange } from '#/platform/network';
import { isConnected } from './connectivity';

// "Offline" may mean three things: nobody answers, the user has taken the whole client offline, or only this project.
// Ask for what you want to know, and not for one of the reasons:
//
// - `reachesServer`: can the server say or do it now? For what only the server can do, and wherever the device has
//   something to show in its place. In doubt it is this one.
// - `worksOffline`: does the user want to work offline here, however good the line is? For what waits until he is back.
// - `isOfflineModal`: this project alone? It has a menu of its own then, and stays the present one.
// - `isClientOffline`: the whole client? Whatever belongs to no single project rests then.
// - `isConnected` of `connectivity.ts`: does the line carry? For the way back, and for nothing else.
//
// Requests ask by themselves: where the server cannot be reached the device answers reads. What runs in the background,
// for whichever project, says `forceFetch` and hears the server itself.

const PROJECT_MODE = 'offlineModal';

export const isClientOffline = (): boolean => !storage.getOfflineState();

/** Of the present project, or of one that its user is about to enter. */
export const isOfflineModal = (place?: ProjectPlace): boolean =>
  Boolean(isWebClient() ? storage.isOfflineModal : LocalDataCacheProject.getProjectData(PROJECT_MODE, false, place));

/** In the web edition the mode ends with the page. */
export const setOfflineModal = (offline = false): void => {
  if (isWebClient()) storage.isOfflineModal = offline;
  else LocalDataCacheProject.setProjectData(PROJECT_MODE, offline);
};

export const worksOffline = (place?: ProjectPlace): boolean => isClientOffline() || isOfflineModal(place);

export const reachesServer = (): boolean => isConnected() && !worksOffline();

const watch = (tell: () => void) => onChange(tell);

/** The same for pages that stay open while the network comes and goes. */
export const useReachesServer = (): boolean => useSyncExternalStore(watch, reachesServer);

/** The same for what goes on without it: true from the moment when the server can be reached. */
export const useHasReachedServer = (): boolean => {
  const reaches = useReachesServer();
  const [hasReached, setReached] = useState(reaches);
  if (reaches && !hasReached) setReached(true);
  return hasReached;
};
