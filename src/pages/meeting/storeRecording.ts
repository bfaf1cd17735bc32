import { logError } from '#/core/log';
import { OfflineManager2 } from '#/offline/fileTasks';
import { stat, unlink } from '#/platform/files';

/** Puts a recording or picture into the client's files, where web modules find it by the key of its task. */
export const storeRecording = async (path: string, userKey: string): Promise<unknown[]> => {
  const { name, size: length } = await stat(path);
  const file = {
    path,
    length,
    name: `${userKey}.${name}`,
    userKey: `${userKey}.`,
    extData: JSON.stringify({ userKey }),
  };
  const stored = await OfflineManager2.saveAppFiles([file]);
  await unlink(path).catch((error) => logError('a recording that is stored', error));
  return stored;
};
