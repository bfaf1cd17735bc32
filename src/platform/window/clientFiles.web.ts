import { startWorker } from '../internal/serviceWorker';

const fetchPaths = async (paths: string[]) => {
  for (let path = paths.shift(); path; path = paths.shift()) {
    await (await fetch(path, { priority: 'low' })).arrayBuffer();
  }
};

const fetchAll = async () => {
  // Only a build has this list.
  if (__DEV__) return;
  const paths: string[] = await (await fetch('/clientFiles.json')).json();
  // Three at a time leave connections for the user's own requests.
  await Promise.all([fetchPaths(paths), fetchPaths(paths), fetchPaths(paths)]);
  // The worker keeps the start page. Browsers only have workers at https addresses and on this machine.
  if (navigator.serviceWorker) await startWorker();
};

let fetching: Promise<void> | undefined;

/**
 * Fetches the code and icons of all pages into the browser's cache, and keeps the start page. Without a network, the
 * client could otherwise not start, and a page could only open if the user had opened it before.
 */
export const fetchClientFiles = (): Promise<void> => {
  fetching ??= fetchAll().catch((error: unknown) => {
    fetching = undefined;
    throw error;
  });
  return fetching;
};
