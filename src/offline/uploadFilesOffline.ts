import { type UploadedFileInfo, type UploadSourceFile, uploadAll } from '#/transport/uploads';

/** A file in the object storage. Some members also have the names that stored records use. */
interface UploadedRecord extends UploadedFileInfo {
  id: string;
  createTime: number;
}

/** Uploads all files or none. Files that the server has already are not sent again. */
export const uploadFilesOffline = async (files: UploadSourceFile[]): Promise<UploadedRecord[]> =>
  (await uploadAll(files)).map((file) => ({ ...file, id: file.objectId, createTime: file.uploadTime }));
