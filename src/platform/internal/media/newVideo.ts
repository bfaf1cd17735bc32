import { folders, readDir } from '../../storage/files';

const LOOK = 1000;

/** Folder in which the camera's package stores its files. */
const folder = `${folders.caches}/Camera`;

/** The folder does not exist before the first recording. */
const filesThere = () =>
  readDir(folder).then(
    (files) => files.map(({ path }) => path),
    () => [],
  );

/**
 * Calls `listener` with the file of the recording that is about to begin. The package reports it only at the end, which
 * is too late if the client crashes. Returns the function that stops the search.
 */
export const onNewVideo = async (listener: (path: string) => void): Promise<() => void> => {
  const known = new Set(await filesThere());
  const timer = setInterval(async () => {
    const path = (await filesThere()).find((one) => !known.has(one));
    if (!path || known.has(path)) return;
    clearInterval(timer);
    known.add(path);
    listener(path);
  }, LOOK);
  return () => clearInterval(timer);
};
