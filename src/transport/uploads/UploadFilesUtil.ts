import type { Id } from '#/core/ids';
import { Toast } from '#/widgets/overlay/Toast';
import { getBimFileUrl, getVideoThumbnailUrl } from './addresses';
import { upLoadFiles } from './uploadFiles';
import type { AttachmentRecord, UploadedFileInfo, UploadSourceFile } from './uploadTypes';

/** Converts an uploaded file to the attachment of a record. */
export const attachmentOf = (file: UploadedFileInfo, targetId: Id): AttachmentRecord => {
  const { objectId, name, extension, length, digest, uploadTime } = file;
  return { objectId, name, extension, length, digest, targetId, targetType: '', uploadId: '', uploadTime };
};

export const UploadFilesUtil = {
  getBimFileUrl,
  getVideoThumbnailUrl,

  /** Uploads the form's files and replaces them by attachment records. If one fails, calls back without a form. */
  async uploadFiles<Form extends { files?: UploadSourceFile[] }>(
    form: Form,
    targetId: Id,
    callback: (form?: Omit<Form, 'files'> & { files?: AttachmentRecord[] }) => void,
  ): Promise<void> {
    const { files, ...rest } = form;
    if (!files?.length) return callback(files ? { ...rest, files: [] } : rest);
    await upLoadFiles(files, (status, result) => {
      if (status === 'success') return callback({ ...rest, files: result.map((file) => attachmentOf(file, targetId)) });
      console.warn(result);
      Toast.hide();
      callback();
    });
  },

  /** Updates the URL of each uploaded file. If there is no new one, the old URL stays. */
  async getUrlFilesByFiles<File extends { objectId?: string; url?: string }>(
    files: File[] | null | undefined,
    callback?: (files: File[]) => void,
  ): Promise<void> {
    if (!files?.length || !callback) return callback?.([]);
    await Promise.all(
      files.map(async (file) => {
        file.url = (file.objectId && (await getBimFileUrl(file.objectId))) || file.url;
      }),
    );
    callback(files);
  },
};
