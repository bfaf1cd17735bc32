import type { UploadedFileInfo, UploadSourceFile } from '#/services/uploads';
import { upLoadFiles } from '#/services/uploads';
import { type MediaFile, type StoredRecord, storedRecord } from '../media/mediaFile';

/** Stores what is not on the server yet; those that are keep their place and are not sent again. */
export const sendFiles = async (files: readonly MediaFile[] = []): Promise<StoredRecord[]> => {
  if (!files.length) return [];
  const stored = await new Promise<UploadedFileInfo[]>((resolve, reject) => {
    upLoadFiles(files as UploadSourceFile[], (status, result) =>
      status === 'success' ? resolve(result) : reject(result),
    ).catch(reject);
  });
  return stored.map(storedRecord);
};
