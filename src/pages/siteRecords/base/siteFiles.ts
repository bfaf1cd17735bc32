import { storage } from '#/core/session';
import type { MediaFile } from '#/media/files/mediaFile';
import { storeFiles } from '#/media/files/storeFiles';
import { type AttachmentRecord, attachmentOf, type UploadSourceFile } from '#/services/uploads';

/** Stores the photos of a record; on site they belong to the project. */
export const siteFiles = async (files: unknown): Promise<AttachmentRecord[]> => {
  const projectId = storage.loadProject();
  const stored = await storeFiles((files ?? []) as (MediaFile & UploadSourceFile)[]);
  return stored.map((file) => attachmentOf(file, projectId));
};
