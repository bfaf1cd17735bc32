import type { AttachmentRecord, UploadSourceFile } from '#/services/uploads';
import { type StoredRecord, storedRecord } from '#/services/uploads/storedRecord';
import type { MediaFile } from './mediaFile';
import { storeFiles } from './storeFiles';

/** Stores what is not stored yet; the others keep their place and are not sent again. */
export const sendFiles = async (files: readonly MediaFile[] = []): Promise<StoredRecord[]> => {
  const stored = await storeFiles(files as UploadSourceFile[]);
  return stored.map(storedRecord);
};

/** The same for videos and attachments, which go on saying to which record they belong. */
export const sendOwnedFiles = async (files: readonly MediaFile[] = []): Promise<StoredRecord[]> => {
  const stored = await sendFiles(files);
  return stored.map((record, index) => {
    const { targetId, targetType, uploadId }: Partial<AttachmentRecord> = files[index] ?? {};
    return { ...record, ...(targetId && { targetId, targetType, uploadId }) };
  });
};
