import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { on } from '#/platform/events';
import { onChange } from '#/platform/network';
import { isUndecided } from '../RequestError';
import { reachesServer } from './connection';

/** Milliseconds until the next try. A server that was down does not notify the client when it is back. */
const RETRY_DELAY = 30_000;

/**
 * Runs background work that needs the server: at once, whenever the network returns or the user ends the offline mode,
 * and some time after the work was rejected because the server did not answer. Work that handles such errors itself
 * calls `later` if something is left to do.
 */
export const keepTrying = (name: string, work: () => Promise<void>) => {
  let isWatching = false;
  let next: ReturnType<typeof setTimeout> | undefined;
  const again = () => {
    if (storage.isLogin()) run().catch((error) => logError(name, error));
  };
  const later = (): void => {
    clearTimeout(next);
    next = setTimeout(again, RETRY_DELAY);
  };
  const run = async (): Promise<void> => {
    clearTimeout(next);
    try {
      await work();
    } catch (error) {
      if (isUndecided(error) && reachesServer()) later();
      throw error;
    }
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
    later,
  };
};
