import type { UploadedFileInfo } from './records';

/** What forms send for a file that is stored. */
export type StoredRecord = Omit<UploadedFileInfo, 'position' | 'randomKey'>;

export const storedRecord = (file: UploadedFileInfo, index: number): StoredRecord => {
  const { digest, extension, lastModified, length, name, objectId, uploadTime } = file;
  return { digest, extension, index, lastModified, length, name, objectId, uploadTime };
};
