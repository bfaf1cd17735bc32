import { useSyncExternalStore } from 'react';
import { onChange } from '#/platform/network';

let reconnects = 0;
let returns = 0;
let isAway = false;
let stop: (() => void) | undefined;
const listeners = new Set<() => void>();

/** Hears each time the network comes back. */
export const onReconnect = (listener: () => void) => {
  listeners.add(listener);
  stop ??= onChange(({ isInternetReachable }) => {
    if (isInternetReachable && isAway) returns += 1;
    isAway = !isInternetReachable;
    if (isAway) return;
    reconnects += 1;
    for (const tell of listeners) tell();
  });
  return () => {
    listeners.delete(listener);
    if (listeners.size) return;
    stop?.();
    stop = undefined;
  };
};

/** How often the network has come back: what could not be loaded is worth another try then. */
export const useReconnects = (): number => useSyncExternalStore(onReconnect, () => reconnects);

/** How often it was gone before: phones also tell of a network that is still there. */
export const useReturns = (): number => useSyncExternalStore(onReconnect, () => returns);
