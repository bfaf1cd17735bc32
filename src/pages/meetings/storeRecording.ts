import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import { logError } from '#/core/log';
import { OfflineManager2 } from '#/offline/fileTasks';
import { exists, stat, unlink } from '#/platform/storage/files';
import type { Place } from '#/services/tenant/place';

/** Key of the list of files that are not stored yet. The list survives a restart of the client. */
const keyOf = (userKey: string) => `__local_cache_${userKey}`;

const waiting = (userKey: string): string[] =>
  [LocalDataCacheProject.getProjectData<string | string[]>(keyOf(userKey), [])].flat();

const removeWaiting = (userKey: string, path: string) => {
  const others = waiting(userKey).filter((one) => one !== path);
  LocalDataCacheProject.setProjectData(keyOf(userKey), others.length ? others : null);
};

/** Remembers the recording's file from the start, so that the next visit stores it if the client ends before. */
export const noteRecording = (path: string, userKey: string): void =>
  LocalDataCacheProject.setProjectData(keyOf(userKey), [...new Set([...waiting(userKey), path])]);

/** Files that are being stored at the moment. */
const beingStored = new Set<string>();

/** Recordings and pictures that could not be stored before. */
export const findUnstored = async (userKey: string): Promise<string[]> => {
  const found: string[] = [];
  for (const path of waiting(userKey).filter((one) => !beingStored.has(one))) {
    if (await exists(path)) found.push(path);
    else removeWaiting(userKey, path);
  }
  return found;
};

/**
 * Stores a recording or picture in the client's files, where web modules find it by the key of its task. If that fails,
 * or if the user has left the place where it began, the file stays in the list of unstored files.
 */
export const storeRecording = async (path: string, userKey: string, begun: Place): Promise<unknown[]> => {
  if (!begun.isPresent()) return [];
  noteRecording(path, userKey);
  beingStored.add(path);
  try {
    const { name, size: length } = await stat(path);
    const file = {
      path,
      length,
      name: `${userKey}.${name}`,
      userKey: `${userKey}.`,
      extData: JSON.stringify({ userKey }),
    };
    const stored = await OfflineManager2.saveAppFiles([file]);
    removeWaiting(userKey, path);
    await unlink(path).catch((error) => logError('a recording that is stored', error));
    return stored;
  } finally {
    beingStored.delete(path);
  }
};
