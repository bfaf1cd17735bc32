import { isWebClient } from '#/platform/client';
import { presentPlace } from '#/services/tenant/place';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';
import { asyncUploadFile, type UploadedFileInfo, type UploadSourceFile, uploadAll } from '#/transport/uploads';

/** Keeps a file on the device; its id there stands for it until the record that names it is sent. */
const keepFile = async (file: UploadSourceFile): Promise<UploadedFileInfo> => {
  const { saveCacheFilePfo } = await import('#/offline/forms');
  const { id, createTime, ...facts } = (await saveCacheFilePfo(file)).data;
  const stored = { ...facts, objectId: id, lastModified: createTime, uploadTime: createTime };
  // As after an upload, whoever holds the list need not keep the bytes, and never stores them twice.
  Object.assign(file, stored);
  delete file.file;
  return { ...stored, index: 0 };
};

/** The web edition keeps nothing; everywhere else a file need not wait for a network. */
const keepUnsent = (file: UploadSourceFile) => (error: unknown) => {
  if (isWebClient() || !isUnanswered(error)) throw error;
  return keepFile(file);
};

/** Stores a chosen file on the server, or on the device while that cannot be reached. */
export const storeFile = (file: UploadSourceFile): Promise<UploadedFileInfo> =>
  reachesServer() ? asyncUploadFile(file).catch(keepUnsent(file)) : keepFile(file);

/**
 * The same for all that are not stored yet; the first failure rejects. So does a change of project meanwhile, since the
 * record that names the files would end in the wrong one.
 */
export const storeFiles = async (files: readonly UploadSourceFile[]): Promise<UploadedFileInfo[]> => {
  const place = presentPlace();
  try {
    await Promise.all(files.map((file) => file.objectId || storeFile(file)));
    // None is sent any more; the list gets the form of an uploaded one.
    return await uploadAll([...files]);
  } finally {
    place.check();
  }
};
