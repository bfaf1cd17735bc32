import { fileAddress } from '#/platform/staticServer';
import type { FileFilter, FileName, OfflineFileDBManager } from '../database/OfflineFileDBManager';
import type { FileRow } from '../database/rows';
import { fileEngine } from '../engine';
import { localUrlToWebUrl } from '../store/LocalStaticServer';
import type { FileKey, OfflineFileStore, ShareLevel } from '../store/OfflineFileStore';
import { parseExtData } from '../tasks/OfflineFileTask';
import { openEngine } from './openEngine';

/** An entry of the store with the address of its file. The address is null if the file is gone. */
export type StoredFile = FileRow & { url?: string | null };

interface AddressFilter extends FileFilter {
  /** Adds addresses of the local server, for web pages. */
  needUrl?: boolean;
  /** Adds the addresses of the files themselves. */
  needFilePath?: boolean;
  /** If this is false, files that are gone are left out. */
  allowUrlNull?: boolean;
}

type Entry = FileKey & { extData?: string };

/** The place of an entry's file: an unpacked archive is a folder, and some files are shared. */
const placeOf = ({ fileSource, userKey, extension, extData, ...entry }: Entry): FileKey => {
  const { filesCount, shareLevel } = parseExtData(extData);
  return {
    fileSource,
    userKey,
    extension: filesCount === undefined ? extension : '',
    shareLevel: entry.shareLevel ?? (shareLevel as ShareLevel | undefined),
  };
};

const addressOf = async (
  store: OfflineFileStore,
  file: Entry,
  toAddress = localUrlToWebUrl,
): Promise<string | null> => {
  const path = await store.findAnywhere(placeOf(file));
  return path && toAddress(path);
};

const withAddresses = async (
  store: OfflineFileStore,
  files: FileRow[],
  filter: AddressFilter,
): Promise<StoredFile[]> => {
  const { needUrl, needFilePath, allowUrlNull = true } = filter;
  if (!needUrl && !needFilePath) return allowUrlNull ? files : [];
  const toAddress = needUrl ? localUrlToWebUrl : fileAddress;
  const found = await Promise.all(
    files.map(async (file) => ({ ...file, url: await addressOf(store, file, toAddress) })),
  );
  return allowUrlNull ? found : found.filter(({ url }) => url);
};

/** Finds a file by its id or key. Without a module, the file needs no entry. */
export const queryFile = async (
  query: FileName & Pick<Entry, 'extension'>,
): Promise<{ data: StoredFile | { url: string | null } }> => {
  const { database, store } = await openEngine();
  const row = await database.queryFile(query);
  if (row) return { data: { ...row, url: await addressOf(store, row) } };
  return { data: { url: query.moduleCode ? null : await addressOf(store, query) } };
};

export const queryFiles = async (filter: AddressFilter = {}): Promise<{ data: StoredFile[] }> => {
  const { database, store } = await openEngine();
  return { data: await withAddresses(store, await database.queryFiles(filter), filter) };
};

export const queryLatestFile = async (filter: AddressFilter = {}): Promise<{ data: StoredFile | null }> => {
  const { database, store } = await openEngine();
  const files = (await database.queryFiles(filter)).slice(-1);
  const [file = null] = filter.needUrl || filter.needFilePath ? await withAddresses(store, files, filter) : files;
  return { data: file };
};

/** Deletes only the entries. The files stay. */
export const deleteFiles = async (
  filter: Parameters<OfflineFileDBManager['deleteFiles']>[0] = {},
): Promise<{ data: never[] }> => {
  await (await openEngine()).database.deleteFiles(filter);
  return { data: [] };
};

/** Deletes only the stored file. Its entry stays. */
export const unlinkFile = (file: Entry): Promise<void> => fileEngine().store.deleteFile(placeOf(file));

/** Deletes entries with their files. */
export const removeFiles = (
  files: (Entry & Omit<Partial<FileRow>, 'length' | 'ctime' | 'mtime'>)[],
): Promise<unknown[]> =>
  Promise.all(
    files.map(async (file) => {
      const { store } = fileEngine();
      const { id, moduleCode, fileSource, userKey, extension } = file;
      if (!id && !userKey) throw new Error('查询参数错误');
      await deleteFiles(
        id ? { fileIds: [id] } : { moduleCode, fileSource, userKey, extension: extension ?? undefined },
      );
      await store.deleteFile(placeOf(file));
    }),
  );

export const fileSummary = async ({ moduleCode }: { moduleCode?: string } = {}) => {
  const { database } = await openEngine();
  return { data: await database.fileSummary(moduleCode) };
};
