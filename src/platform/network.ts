import { addEventListener, configure, fetch } from '@react-native-community/netinfo';
import { type NetworkState, watchNetwork } from './internal/watchNetwork';

export type { NetworkState } from './internal/watchNetwork';

// Disable the package's own test: it asks another address and treats a missing response as "unreachable".
configure({ reachabilityShouldRun: () => false, useNativeReachability: false });

const types: Record<string, NetworkState['type']> = {
  none: 'none',
  wifi: 'wifi',
  cellular: 'cellular',
  ethernet: 'ethernet',
  unknown: 'unknown',
};

export const { fetchState, isServerResponding, noteResponse, noteTraffic, configureReachability, onChange, ping } =
  watchNetwork({
    read: async () => {
      const { isConnected, type } = await fetch();
      return { isConnected: isConnected !== false, type: types[type] ?? 'other' };
    },
    listen: (changed) => {
      // The package first reports the current state, which is not a change.
      let first = true;
      return addEventListener(() => {
        if (!first) changed();
        first = false;
      });
    },
  });
