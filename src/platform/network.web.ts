/*
 * Builds the network state from the browser's online flag and its online and offline events, and
 * hands both to `watchNetwork`, which returns the functions exported here. In the web edition,
 * reading the state, asking for the server and listening bypass that watcher and answer as if
 * connected.
 */
import { isWebClient } from './client';
import { type NetworkState, watchNetwork } from './internal/watchNetwork';

export type { NetworkState } from './internal/watchNetwork';

/** Only mobile Chromium reports the type. */
const connectionType = (): NetworkState['type'] => {
  const { connection } = navigator as { connection?: { type?: string } };
  // Browsers without this property and types outside the three, such as "bluetooth", both end as
  // 'unknown'.
  switch (connection?.type) {
    case 'wifi':
    case 'cellular':
    case 'ethernet':
      return connection.type;
    default:
      return 'unknown';
  }
};

const watched = watchNetwork({
  read: async () => {
    // Only an explicit false counts as offline.
    const isConnected = navigator.onLine !== false;
    return { isConnected, type: isConnected ? connectionType() : 'none' };
  },
  listen: (changed) => {
    window.addEventListener('online', changed);
    window.addEventListener('offline', changed);
    return () => {
      window.removeEventListener('online', changed);
      window.removeEventListener('offline', changed);
    };
  },
});

/** The web edition cannot work offline, so it always counts as connected, and requests report their own failures. */
const always: NetworkState = { isConnected: true, isInternetReachable: true, type: 'unknown' };

export const { configureReachability, noteResponse, noteTraffic, ping } = watched;
export const fetchState = async (): Promise<NetworkState> => (isWebClient() ? always : watched.fetchState());
export const isServerResponding = async (since?: number): Promise<boolean> =>
  isWebClient() || watched.isServerResponding(since);
/**
 * A constant state has no changes to report, so the listener is dropped.
 */
export const onChange = (listener: (state: NetworkState) => void): (() => void) =>
  isWebClient() ? () => undefined : watched.onChange(listener);
