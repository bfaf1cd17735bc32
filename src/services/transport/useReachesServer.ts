import { useSyncExternalStore } from 'react';
import { onChange } from '#/platform/network';
import { reachesServer } from './reachesServer';

const watch = (tell: () => void) => onChange(tell);

/** The same for pages that stay open while the network comes and goes. */
export const useReachesServer = (): boolean => useSyncExternalStore(watch, reachesServer);
