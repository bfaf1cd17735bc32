import { addEventListener, configure, fetch } from '@react-native-community/netinfo';
import { type NetworkState, watchNetwork } from './internal/watchNetwork';

export type { NetworkState } from './internal/watchNetwork';

// The package asks an address of its own and takes a missing answer for "unreachable"; the test here does neither.
configure({ reachabilityShouldRun: () => false, useNativeReachability: false });

const types: Record<string, NetworkState['type']> = {
  none: 'none',
  wifi: 'wifi',
  cellular: 'cellular',
  ethernet: 'ethernet',
  unknown: 'unknown',
};

export const { fetchState, isAnswered, noteAnswer, noteSign, configureReachability, onChange, ping } = watchNetwork({
  read: async () => {
    const { isConnected, type } = await fetch();
    return { isConnected: isConnected !== false, type: types[type] ?? 'other' };
  },
  listen: (changed) => {
    // The package tells the present state first, which is no change.
    let first = true;
    return addEventListener(() => {
      if (!first) changed();
      first = false;
    });
  },
});
