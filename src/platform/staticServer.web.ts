import { startWorker } from './internal/serviceWorker';
import { placeOf, type StaticServer } from './internal/staticServerTypes';
import { namesOf } from './internal/storage/filePaths';

export type { StaticServer } from './internal/staticServerTypes';

const encoded = (path: string) => namesOf(path).map(encodeURIComponent).join('/');

const PREFIX = '/offline/';

/** Returns the URL under which a web page can load one of the client's files. */
export const fileAddress = async (path: string): Promise<string> => {
  await startWorker();
  return location.origin + PREFIX + encoded(path);
};

/** Returns the path of the file that the worker delivers for a URL, or nothing for any other URL. */
export const servedPath = (address: string, _folder?: string, _port?: number): string | undefined => {
  const place = placeOf(address);
  const isServed = place && place.origin === globalThis.location?.origin && place.path.startsWith(PREFIX);
  return isServed ? place.path.slice(PREFIX.length - 1) : undefined;
};

/**
 * In a browser, a service worker serves the URLs below "/offline" from the private file system. It is never stopped,
 * because open pages still need it and it costs nothing while idle.
 */
export const createStaticServer = (folder: string, _port?: number, _open?: string[]): StaticServer => {
  let isStarted = false;
  return {
    start: async () => {
      const address = await fileAddress(folder);
      isStarted = true;
      return address;
    },
    stop: async () => {
      isStarted = false;
    },
    isRunning: async () => isStarted,
  };
};
