import { type UploadSourceFile, uploadAll } from '#/services/uploads';
import { type MediaFile, type StoredRecord, storedRecord } from '../media/mediaFile';

/** Stores what is not on the server yet; those that are keep their place and are not sent again. */
export const sendFiles = async (files: readonly MediaFile[] = []): Promise<StoredRecord[]> => {
  const stored = await uploadAll(files as UploadSourceFile[]);
  return stored.map(storedRecord);
};
