import { fileExtension } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { md5 } from '#/platform/crypto';
import { unlink } from '#/platform/storage/files';
import { getRecord, removeRecord, setRecord } from '#/platform/storage/keptRecord';
import { getDocsFilesChildrens, getDocsFilesUploadOperateCode } from '#/services/documents/api';
import { getDocumentAddress } from '#/services/documents/storedFiles';
import { requireData } from '#/transport/request';
import { type TransferCallbacks, uploadFileBlob } from '#/transport/uploads';
import { tenantFolder } from '../dataFolders';
import { OfflineFileStore } from '../fileTasks/store/OfflineFileStore';
import { OfflineFileDownloader } from '../OfflineFileDownloader';
import type { FileTaskItem } from './FileTaskItem';
import { withFreeNames } from './freeNames';

/** The file that the user has selected: the browser's own file, or a path. */
export interface TransferSource {
  name: string;
  path?: string;
  file?: Blob;
}

const sourceKey = (item: FileTaskItem) => `documentTransfer-${item.randomKey}`;

/** Copies the file, because the selected one may be gone when the transfer starts, or after a restart. */
export const keepSource = ({ name, path, file }: TransferSource, item: FileTaskItem): Promise<void> =>
  setRecord(sourceKey(item), {
    source: { name, path: path?.replace(/^file:\/\//, ''), file, randomKey: item.randomKey },
  });

export const dropSource = (item: FileTaskItem): Promise<void> => removeRecord(sourceKey(item));

/** Returns another name if others have stored a file with this one meanwhile. */
const freeName = async ({ name, size: length, keepsOthers, parentId: fileId, ...place }: FileTaskItem) => {
  if (!keepsOthers) return name;
  const { projectId, containerId, baseUrl } = place;
  const present = await getDocsFilesChildrens(projectId, containerId, { fileId }, baseUrl, { forceFetch: true });
  return withFreeNames([{ name, length }], present)[0]?.name ?? name;
};

const upload = async (item: FileTaskItem, callbacks: TransferCallbacks): Promise<Partial<FileTaskItem>> => {
  const { randomKey, size, containerId: versionId, projectId, baseUrl, parentId = '' } = item;
  const { source } = (await getRecord<{ source?: TransferSource }>(sourceKey(item))) ?? {};
  if (!source) throw new Error(t('请重新选择文件'));
  const name = await freeName(item);
  const announcement = { projectId, versionId, baseUrl, parentId, fileName: name, size };
  // Another name needs another key. Otherwise the file would take the place of the one that an earlier try has stored,
  // which others may have revised since.
  const code = requireData(await getDocsFilesUploadOperateCode(announcement, md5(`${randomKey} ${name}`))).data;
  if (!code) throw new Error(t('没有获取到有效的操作码！'));
  const content = source.file ? { file: source.file } : { path: `file://${source.path}` };
  const stored = await uploadFileBlob(randomKey, { name, ...content, taskCallback: () => callbacks }, code);
  if (!stored.objectId) throw new Error(stored.message || t('上传失败'));
  const { objectId: fileId, versionIndex, uploadTime: updateTime = Date.now() } = stored;
  return { name, fileId, versionIndex, updateTime };
};

export type DownloadedFile = Pick<FileTaskItem, 'fileId' | 'versionIndex' | 'name'> &
  Partial<Pick<FileTaskItem, 'containerId' | 'baseUrl'>>;

/** How a queue transfers its files. */
export interface Transport {
  /** The name of the queue on disk. */
  queue: string;
  /**
   * Returns the folder of the owner of the queue. By default, this is the folder of the user in the current project.
   */
  owner?: () => string;
  /** Transfers the file, and resolves to what is known about it then. */
  transfer(item: FileTaskItem, callbacks: TransferCallbacks): Promise<Partial<FileTaskItem>>;
  /** The path of a downloaded revision on this device. */
  find(file: DownloadedFile): Promise<string | null>;
}

/** Downloaded documents are among the user's files, whatever their project. */
const shared = { fileSource: 'kdoc', shareLevel: 1 } as const;

/** Each revision has its own path, so that an old one is never read as the new one. */
const placeOf = ({ fileId, versionIndex = 1, name }: DownloadedFile) => ({
  ...shared,
  userKey: `${fileId}_${versionIndex}`,
  extension: fileExtension(name) || 'bin',
});

const downloaded = () => new OfflineFileStore().filesFrom(shared.fileSource, shared.shareLevel);

/** Returns a function that checks whether any revision of a document is on this device. */
export const downloadedDocuments = async (): Promise<(fileId: Id) => boolean> => {
  const start = OfflineFileStore.getFileName(shared);
  const ids = new Set((await downloaded()).map(({ name }) => name.slice(start.length, name.lastIndexOf('_'))));
  return (fileId) => ids.has(String(fileId));
};

/** The newest revision on this device that is older than the given one. */
export const findEarlier = async ({ fileId, versionIndex = 1 }: Pick<DownloadedFile, 'fileId' | 'versionIndex'>) => {
  const start = OfflineFileStore.getFileName({ ...shared, userKey: `${fileId}_` });
  const found = (await downloaded())
    .filter(({ name }) => name.startsWith(start))
    .map(({ name, path }) => ({ path, versionIndex: Number.parseInt(name.slice(start.length), 10) }));
  return found.filter((one) => one.versionIndex < versionIndex).sort((a, b) => b.versionIndex - a.versionIndex)[0];
};

export const downloadedSize = async (): Promise<number> =>
  (await downloaded()).reduce((total, { size }) => total + size, 0);

/** Deletes the downloaded documents. The lists then offer them for download again. */
export const clearDownloaded = async (): Promise<void> => {
  for (const { path } of await downloaded()) await unlink(path);
};

const download = async (
  item: FileTaskItem,
  callbacks: TransferCallbacks,
  store: OfflineFileStore,
): Promise<Partial<FileTaskItem>> => {
  const address = await getDocumentAddress('/kelvo/doc', item.containerId, item.fileId ?? '');
  if (!address) throw new Error(t('没有获取到有效的下载地址！'));
  const localPath = store.downloadFilePath(placeOf(item));
  const result = await OfflineFileDownloader.fetchInBackground(address, localPath, localPath, () => callbacks);
  return { localPath, size: result?.bytesWritten ?? item.size, updateTime: Date.now() };
};

/** Transfers files between the device and the document store. */
export const documentTransport = (): Transport => {
  const files = new OfflineFileStore();
  return {
    queue: 'documentTransfers',
    owner: tenantFolder,
    transfer: (item, callbacks) =>
      item.type === 'upload' ? upload(item, callbacks) : download(item, callbacks, files),
    find: (file) => files.find(placeOf(file)),
  };
};
