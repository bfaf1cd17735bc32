import { type UploadResult, type UploadSourceFile, asyncUploadFiles as uploadEach } from '#/transport/uploads';

export { asyncUploadFile } from '#/transport/uploads';

/** Uploads the files one after another. Each result is the stored record, or the file with its `error`. */
export const asyncUploadFiles = (files: UploadSourceFile[] = []): Promise<UploadResult[]> =>
  new Promise((resolve, reject) => {
    uploadEach(files, (status, result) => (status === 'success' ? resolve(result) : reject(result))).catch(reject);
  });
