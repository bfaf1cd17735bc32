import { onChange } from '#/platform/network';

let connected = true;

onChange((state) => {
  connected = state.isConnected && state.isInternetReachable;
});

/** Returns the last known state synchronously. True until the device reports otherwise. */
export const isConnected = (): boolean => connected;
