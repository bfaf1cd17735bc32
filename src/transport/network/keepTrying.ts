import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { on } from '#/platform/events';
import { onChange } from '#/platform/network';

/** A server that is silent or has broken down tells nobody when that ends, so it is asked again after so many milliseconds. */
const LOOK_AGAIN = 30_000;

/**
 * Work in the background that needs the server. It is done when it begins, whenever the network comes back or the user ends
 * the offline state, and after a while where `later` is called because something is left.
 */
export const keepTrying = (name: string, work: () => Promise<void>) => {
  let isWatching = false;
  let next: ReturnType<typeof setTimeout> | undefined;
  const run = (): Promise<void> => {
    clearTimeout(next);
    return work();
  };
  const again = () => {
    if (storage.isLogin()) run().catch((error) => logError(name, error));
  };
  return {
    begin: (): Promise<void> => {
      if (!isWatching) {
        isWatching = true;
        onChange((state) => state.isConnected && state.isInternetReachable && again());
        on('mainRefresh', again);
      }
      return run();
    },
    later: (): void => {
      clearTimeout(next);
      next = setTimeout(again, LOOK_AGAIN);
    },
  };
};
