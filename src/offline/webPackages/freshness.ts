import { logError } from '#/core/log';
import { exists, readFile } from '#/platform/storage/files';
import { requestUrl } from '#/services/transport/request';
import type { FileEngine } from '../fileTasks/engine';
import { countFiles } from '../fileTasks/store/fileFacts';
import type { FileKey } from '../fileTasks/store/OfflineFileStore';
import { LocalDataCache } from '../mode';
import { replaceFile } from '../safeFiles';

const ASK_SECONDS = 8;

const headers = {
  'Cache-Control': 'no-cache, no-store, must-revalidate',
  Pragma: 'no-cache',
  Expires: '0',
};

/** The server's mark of the package as it is now; nothing when the server does not say. */
export const currentTag = async (url: string): Promise<string | undefined> => {
  try {
    const answer = await requestUrl(url, { method: 'HEAD', headers, timeout: ASK_SECONDS * 1000 }, '');
    return answer?.headers.etag ?? answer?.headers['e-tag'] ?? answer?.headers['last-modified'];
  } catch (error) {
    logError('检查更新失败：', error instanceof Error ? error.message : error);
    return undefined;
  }
};

export const isStoredTag = (key: string, tag: string): boolean => LocalDataCache.getData(key, '') === tag;

/** Lies beside the folder, which projects and users of the device share. */
const countPath = (folder: string) => `${folder}.count`;

/** Notes how many files a package has that was just unpacked. */
export const noteWhole = async (folder: string): Promise<void> =>
  replaceFile(countPath(folder), String(await countFiles(folder)));

/** The folder of the package, if it still holds all that was unpacked. */
export const findWhole = async ({ store }: FileEngine, file: FileKey): Promise<string | null> => {
  const folder = await store.find(file);
  if (!folder) return null;
  const count = (await exists(countPath(folder))) && (await readFile(countPath(folder)));
  if (count === String(await countFiles(folder))) return folder;
  console.log('需要更新,文件夹校验不通过', file.userKey);
  return null;
};
