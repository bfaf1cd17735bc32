import { exists, folders, readDir, unlink } from '#/platform/storage/files';

const DAY = 24 * 3600 * 1000;

/** Folders in which packages leave files that were taken, chosen or edited, under random names. */
export const leftovers = ['Camera', 'DocumentPicker', 'ImageManipulator', 'ImagePicker', 'VideoThumbnails'].map(
  (name) => `${folders.caches}/${name}`,
);

/**
 * Deletes older files. The temporary folder contains photos and videos that are about to be attached or uploaded, and
 * not every system empties it. After a day they are no longer needed.
 */
export const clearOldFiles = async (time = Date.now() - DAY, folder = folders.temp): Promise<void> => {
  if (!(await exists(folder))) return;
  for (const { path, mtime, isDirectory } of await readDir(folder)) {
    if (isDirectory) await clearOldFiles(time, path);
    else if (mtime < time) await unlink(path);
  }
};

/** An interrupted recording stays among the leftovers until its task is opened again, so these are kept for 30 days. */
export const clearLeftovers = async (): Promise<void> => {
  await clearOldFiles();
  for (const folder of leftovers) await clearOldFiles(Date.now() - 30 * DAY, folder);
};
