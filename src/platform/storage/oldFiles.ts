import { exists, folders, readDir, unlink } from '#/platform/storage/files';

const DAY = 24 * 3600 * 1000;

/**
 * Deletes what is older. Photos and videos on their way to a form or to the server lie in the temporary folder, which not
 * every system empties; what has lain there for a day is on its way nowhere.
 */
export const clearOldFiles = async (time = Date.now() - DAY, folder = folders.temp): Promise<void> => {
  if (!(await exists(folder))) return;
  for (const { path, mtime, isDirectory } of await readDir(folder)) {
    if (isDirectory) await clearOldFiles(time, path);
    else if (mtime < time) await unlink(path);
  }
};
