import type { AttachmentRecord, UploadedFileInfo } from './uploadTypes';

/** The record that forms send for an uploaded file. */
export type StoredRecord = Omit<UploadedFileInfo, 'position' | 'randomKey'>;

export const storedRecord = (file: UploadedFileInfo, index: number): StoredRecord => {
  const { digest, extension, lastModified, length, name, objectId, uploadTime } = file;
  return { digest, extension, index, lastModified, length, name, objectId, uploadTime };
};

/** Videos also name the project to which they belong. Uploading a list again does not return this. */
export const targetOf = ({ targetId, targetType, uploadId }: Partial<AttachmentRecord> = {}) =>
  targetId ? { targetId, targetType, uploadId } : {};
