import { userFolder } from '#/offline/dataFolders';
import { isWebClient } from '#/platform/client';
import { presentPlace } from '#/services/tenant/place';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';
import { asyncUploadFile, type UploadedFileInfo, type UploadSourceFile, uploadAll } from '#/transport/uploads';

/** Stores a file on the device. Its local id is used until the record that contains it is sent. */
const storeOnDevice = async (file: UploadSourceFile, folder: string): Promise<UploadedFileInfo> => {
  const { saveCacheFilePfo } = await import('#/offline/waitingForms');
  const { id, createTime, ...facts } = (await saveCacheFilePfo(file, folder)).data;
  const stored = { ...facts, objectId: id, lastModified: createTime, uploadTime: createTime };
  // As after an upload, replace the bytes in the caller's list with the stored record, so that the file is not stored
  // twice.
  Object.assign(file, stored);
  delete file.file;
  return { ...stored, index: 0 };
};

/** The web edition stores nothing on the device. All other clients can store files without a network. */
const storeIfUnanswered = (file: UploadSourceFile, folder: string) => (error: unknown) => {
  if (isWebClient() || !isUnanswered(error)) throw error;
  return storeOnDevice(file, folder);
};

/**
 * Stores a file on the server, or on the device if the server cannot be reached. `folder` is that of the form's user and
 * project, because another project may be open when the upload fails.
 */
export const storeFile = (file: UploadSourceFile, folder = userFolder()): Promise<UploadedFileInfo> =>
  reachesServer() ? asyncUploadFile(file).catch(storeIfUnanswered(file, folder)) : storeOnDevice(file, folder);

/**
 * Stores all files that are not stored yet. Rejects at the first failure, and also if the user changes project
 * meanwhile: the record with the files would end up in the wrong project.
 */
export const storeFiles = async (files: readonly UploadSourceFile[]): Promise<UploadedFileInfo[]> => {
  const place = presentPlace();
  try {
    await Promise.all(files.map((file) => file.objectId || storeFile(file)));
    // All files are stored by now. This only converts the list to the format of uploaded files.
    return await uploadAll([...files]);
  } finally {
    place.check();
  }
};
