import { onChange } from '#/platform/network';

let connected = true;

onChange((state) => {
  connected = state.isConnected && state.isInternetReachable;
});

/** The last known state, without asking; true until the device says otherwise. */
export const isConnected = (): boolean => connected;
