import { exists, folders, readDir, unlink } from '#/platform/files';

const DAY = 24 * 3600 * 1000;

/**
 * Photos and videos on their way to a form or to the server lie in the temporary folder, which not every system empties.
 * What has lain there for a day is on its way nowhere.
 */
export const clearOldFiles = async (now = Date.now(), folder = folders.temp): Promise<void> => {
  if (!(await exists(folder))) return;
  for (const { path, mtime, isDirectory } of await readDir(folder)) {
    if (isDirectory) await clearOldFiles(now, path);
    else if (mtime < now - DAY) await unlink(path);
  }
};
