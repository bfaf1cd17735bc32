import { exists, folders, readDir, unlink } from '#/platform/storage/files';

const DAY = 24 * 3600 * 1000;

/** Where a phone's packages leave what was taken, chosen or changed, under names that nobody can guess. */
export const leftovers = ['Camera', 'DocumentPicker', 'ImageManipulator', 'ImagePicker', 'VideoThumbnails'].map(
  (name) => `${folders.caches}/${name}`,
);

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

/** A recording that was cut off lies among the leftovers until its task is opened again. */
export const clearLeftovers = async (): Promise<void> => {
  await clearOldFiles();
  for (const folder of leftovers) await clearOldFiles(Date.now() - 30 * DAY, folder);
};
