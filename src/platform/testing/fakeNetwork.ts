import { act } from '@testing-library/react-native';
import type { NetworkState } from '../network';

const listeners = new Set<(state: NetworkState) => void>();

/**
 * Tests of pages load this module in place of `#/platform/network`.
 *
 * @public
 */
export const onChange = (listener: (state: NetworkState) => void) => {
  listeners.add(listener);
  return () => listeners.delete(listener);
};

/** Takes the network from the pages, or gives it back. */
export const setConnected = (isConnected: boolean) =>
  act(async () => {
    for (const tell of listeners) tell({ isConnected, isInternetReachable: isConnected, type: 'unknown' });
  });
