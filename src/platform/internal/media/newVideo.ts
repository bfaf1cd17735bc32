import { folders, readDir } from '../../storage/files';

const LOOK = 1000;

/** Where the camera's package leaves what it takes. */
const folder = `${folders.caches}/Camera`;

/** None before the first recording, when the folder is missing. */
const filesThere = () =>
  readDir(folder).then(
    (files) => files.map(({ path }) => path),
    () => [],
  );

/**
 * Tells where a recording lies that is about to begin. The package says so only at its end, which a client that breaks
 * down never hears. The result ends it.
 */
export const onNewVideo = async (tell: (path: string) => void): Promise<() => void> => {
  const known = new Set(await filesThere());
  const timer = setInterval(async () => {
    const path = (await filesThere()).find((one) => !known.has(one));
    if (!path || known.has(path)) return;
    clearInterval(timer);
    known.add(path);
    tell(path);
  }, LOOK);
  return () => clearInterval(timer);
};
