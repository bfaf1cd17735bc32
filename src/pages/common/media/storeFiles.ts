import { isOfflineModal } from '#/offline/mode';
import { asyncUploadFile, type UploadedFileInfo, type UploadSourceFile, uploadAll } from '#/services/uploads';

/** Keeps a file on the device; its id there stands for it until the record that names it is sent. */
const keepFile = async (file: UploadSourceFile): Promise<UploadedFileInfo> => {
  const { saveCacheFilePfo } = await import('#/offline/forms');
  const { id, createTime, ...facts } = (await saveCacheFilePfo(file)).data;
  return { ...facts, objectId: id, index: 0, lastModified: createTime, uploadTime: createTime };
};

/** Stores a chosen file on the server, or on the device while the project works without a network. */
export const storeFile = (file: UploadSourceFile): Promise<UploadedFileInfo> =>
  isOfflineModal() ? keepFile(file) : asyncUploadFile(file);

/** The same for all that are not stored yet; the first failure rejects. */
export const storeFiles = async (files: readonly UploadSourceFile[]): Promise<UploadedFileInfo[]> => {
  if (!isOfflineModal()) return uploadAll([...files]);
  // None is sent any more; the list gets the form of an uploaded one.
  return uploadAll(await Promise.all(files.map((file) => (file.objectId ? file : keepFile(file)))));
};
