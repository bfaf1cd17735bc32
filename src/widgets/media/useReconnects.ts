import { useSyncExternalStore } from 'react';
import { onChange } from '#/platform/network';

let reconnects = 0;
let stop: (() => void) | undefined;
const listeners = new Set<() => void>();

/** Hears each time the network comes back. */
export const onReconnect = (listener: () => void) => {
  listeners.add(listener);
  stop ??= onChange(({ isInternetReachable }) => {
    if (!isInternetReachable) return;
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
