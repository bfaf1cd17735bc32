import { LocalDataCacheProject } from '#/core/kept/localDataCache';
import { logError } from '#/core/log';
import { OfflineManager2 } from '#/offline/fileTasks';
import { exists, stat, unlink } from '#/platform/storage/files';

/** Names what is not in the store yet, also after the client has ended. */
const keyOf = (userKey: string) => `__local_cache_${userKey}`;

const waiting = (userKey: string): string[] =>
  [LocalDataCacheProject.getProjectData<string | string[]>(keyOf(userKey), [])].flat();

const forget = (userKey: string, path: string) => {
  const others = waiting(userKey).filter((one) => one !== path);
  LocalDataCacheProject.setProjectData(keyOf(userKey), others.length ? others : null);
};

/** The client may end before the recording does: it is then found, and stored, by the next visit. */
export const noteRecording = (path: string, userKey: string): void =>
  LocalDataCacheProject.setProjectData(keyOf(userKey), [...new Set([...waiting(userKey), path])]);

/** Recordings and pictures that an earlier visit could not store. */
export const findUnstored = async (userKey: string): Promise<string[]> => {
  const found: string[] = [];
  for (const path of waiting(userKey)) {
    if (await exists(path)) found.push(path);
    else forget(userKey, path);
  }
  return found;
};

/**
 * Puts a recording or picture into the client's files, where web modules find it by the key of its task. One that cannot
 * be stored now stays named.
 */
export const storeRecording = async (path: string, userKey: string): Promise<unknown[]> => {
  noteRecording(path, userKey);
  const { name, size: length } = await stat(path);
  const file = {
    path,
    length,
    name: `${userKey}.${name}`,
    userKey: `${userKey}.`,
    extData: JSON.stringify({ userKey }),
  };
  const stored = await OfflineManager2.saveAppFiles([file]);
  forget(userKey, path);
  await unlink(path).catch((error) => logError('a recording that is stored', error));
  return stored;
};
