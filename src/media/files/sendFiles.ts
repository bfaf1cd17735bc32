import { storage } from '#/core/session';
import { type AttachmentRecord, attachmentOf, type UploadSourceFile } from '#/transport/uploads';
import { type StoredRecord, storedRecord, targetOf } from '#/transport/uploads/storedRecord';
import type { MediaFile } from './mediaFile';
import { storeFiles } from './storeFiles';

/**
 * Uploads the files that are not stored yet. The others are not sent again and keep their index, and videos also keep
 * the `targetId` of their record.
 */
export const sendFiles = async (files: readonly MediaFile[] = []): Promise<StoredRecord[]> => {
  const stored = await storeFiles(files as UploadSourceFile[]);
  return stored.map((file, index) => ({ ...storedRecord(file, index), ...targetOf(files[index]) }));
};

/** The same for records whose files belong to the project. */
export const attachFiles = async (files: readonly MediaFile[] = []): Promise<AttachmentRecord[]> => {
  const projectId = storage.loadProject();
  return (await storeFiles(files as UploadSourceFile[])).map((file) => attachmentOf(file, projectId));
};
