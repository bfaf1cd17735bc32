import { useSyncExternalStore } from 'react';
import { onChange } from '#/platform/network';
import { useInOwnProject } from './inOwnProject';

let reconnects = 0;
let returns = 0;
let isAway = false;
let stop: (() => void) | undefined;
const listeners = new Set<() => void>();

/** Calls the listener each time the network is back. */
export const onReconnect = (listener: () => void) => {
  listeners.add(listener);
  stop ??= onChange(({ isInternetReachable }) => {
    if (isInternetReachable && isAway) returns += 1;
    isAway = !isInternetReachable;
    if (isAway) return;
    reconnects += 1;
    for (const listener of listeners) listener();
  });
  return () => {
    listeners.delete(listener);
    if (listeners.size) return;
    stop?.();
    stop = undefined;
  };
};

/**
 * How often the network has come back. When it changes, retry what could not be loaded. While another project is open
 * above the page, it does not change.
 */
export const useReconnects = (): number => useInOwnProject(useSyncExternalStore(onReconnect, () => reconnects));

/** How often the network has come back after it was gone. Phones also report a network that was there all the time. */
export const useNetworkReturns = (): number => useInOwnProject(useSyncExternalStore(onReconnect, () => returns));
