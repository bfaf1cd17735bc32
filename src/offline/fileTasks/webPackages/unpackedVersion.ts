import { logError } from '#/core/log';
import { exists, readFile } from '#/platform/storage/files';
import { requestUrl } from '#/transport/request';
import { replaceFile } from '../../safeFiles';
import { countFiles } from '../store/fileFacts';
import type { OfflineFileStore } from '../store/OfflineFileStore';

const ASK_SECONDS = 8;

const headers = {
  'Cache-Control': 'no-cache, no-store, must-revalidate',
  Pragma: 'no-cache',
  Expires: '0',
};

/** The server's current tag of the package. Empty if it has none, undefined if the server does not answer. */
export const currentTag = async (url: string): Promise<string | undefined> => {
  try {
    const answer = await requestUrl(url, { method: 'HEAD', headers, timeout: ASK_SECONDS * 1000 }, '');
    return answer && (answer.headers.etag ?? answer.headers['e-tag'] ?? answer.headers['last-modified'] ?? '');
  } catch (error) {
    logError('检查更新失败：', error instanceof Error ? error.message : error);
    return undefined;
  }
};

/** The last unpacked version of a package. All projects and users of the device share it. */
interface Unpacked {
  /** Name and version. */
  key: string;
  tag?: string;
  fileCount: number;
}

const folderOf = (key: string) => ({ fileSource: 'h5', userKey: key, shareLevel: 2 }) as const;

const notePath = (store: OfflineFileStore, packageName: string) =>
  store.downloadFilePath({ ...folderOf(packageName), extension: 'json' });

const readNote = async (path: string): Promise<Unpacked | undefined> =>
  (await exists(path)) ? JSON.parse(await readFile(path)) : undefined;

/** The package on the device, if its folder still contains all unpacked files. */
export const findUnpacked = async (store: OfflineFileStore, packageName: string) => {
  const known = await readNote(notePath(store, packageName));
  const folder = known && (await store.find(folderOf(known.key)));
  if (!folder) return null;
  if (known.fileCount === (await countFiles(folder))) return { ...known, folder };
  console.log('需要更新,文件夹校验不通过', known.key);
  return null;
};

/** Makes this version the current package on the device, and deletes the previous one. */
export const makeCurrent = async (store: OfflineFileStore, packageName: string, key: string, tag?: string) => {
  const folder = await store.find(folderOf(key));
  if (!folder) return null;
  const path = notePath(store, packageName);
  const before = await readNote(path);
  await replaceFile(path, JSON.stringify({ key, tag, fileCount: await countFiles(folder) } satisfies Unpacked));
  if (before && before.key !== key) await store.deleteFile(folderOf(before.key));
  return folder;
};
