import type { Id } from '#/core/ids';
import { Toast } from '#/widgets/overlay/Toast';
import { getBimFileUrl, getVideoThumbnailUrl } from './addresses';
import type { AttachmentRecord, UploadedFileInfo, UploadSourceFile } from './records';
import { upLoadFiles } from './uploadFiles';

/** A stored file as the record names it to which it belongs. */
export const attachmentOf = (file: UploadedFileInfo, targetId: Id): AttachmentRecord => {
  const { objectId, name, extension, length, digest, uploadTime } = file;
  return { objectId, name, extension, length, digest, targetId, targetType: '', uploadId: '', uploadTime };
};

export const UploadFilesUtil = {
  getBimFileUrl,
  getVideoThumbnailUrl,

  /** Stores the form's files and puts their attachment records in their place; calls back nothing if one fails. */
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

  /** Gives each stored file its present address; one that has none now keeps the address it had. */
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
