import { type UploadedFileInfo, type UploadSourceFile, uploadAll } from '#/transport/uploads';

/** A file in the object storage, also under the names that records kept on the device use. */
interface UploadedRecord extends UploadedFileInfo {
  id: string;
  createTime: number;
}

/** Stores files, all or none; what is stored already is not sent again. */
export const uploadFilesOffline = async (files: UploadSourceFile[]): Promise<UploadedRecord[]> =>
  (await uploadAll(files)).map((file) => ({ ...file, id: file.objectId, createTime: file.uploadTime }));
