import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { emit } from '#/platform/events';
import { RequestError } from '../RequestError';
import { CANCELED, operationCode, type StoredFile, uploadFileBlob } from './storageUpload';
import type { FailedUpload, UploadedFileInfo, UploadResult, UploadSourceFile } from './uploadTypes';

const messageOf = (error: unknown) => (error instanceof Error ? error.message : String(error));

const requestCode = async (file: UploadSourceFile, tenantId: Id): Promise<string> => {
  const { name, length, md5: digest, preObjectId } = file;
  const reply = await operationCode(name, length, { digest, tenantId, preObjectId });
  // Without a reply, the login has expired. An empty one comes from a proxy, not from the server.
  if (reply && !reply.data) throw new RequestError(t('上传失败'));
  const code = reply?.data?.data;
  if (!code) throw new Error('failed to get operation code');
  return code;
};

const send = async (file: UploadSourceFile, code: string): Promise<StoredFile> => {
  const { name, taskCallback, thumbnailPath, randomKey, path } = file;
  const content = file.file ? { file: file.file } : { path: path && `file://${path}`, thumbnailPath };
  const stored = await uploadFileBlob(randomKey, { name, taskCallback, ...content }, code);
  if (stored.objectId) {
    // A retry of the same list then sends only the missing files, and the browser can free the memory.
    Object.assign(file, stored);
    delete file.file;
  }
  return stored;
};

const infoOf = (file: UploadSourceFile, stored: StoredFile, objectId: string, index: number): UploadedFileInfo => {
  const record = { ...file, ...stored };
  const { digest = '', extension = '', lastModified = 0, length, name, uploadTime = 0, position } = record;
  const info = { digest, extension, index, lastModified, length, name, objectId, uploadTime };
  return position ? { ...info, position } : info;
};

export const asyncUploadFile = async (file: UploadSourceFile, tenantId: Id = 0): Promise<UploadedFileInfo> => {
  const { randomKey } = file;
  const report = (error: unknown) => emit('uploadProcessError', randomKey ?? '', error);
  let code: string;
  try {
    code = await requestCode(file, tenantId);
  } catch (error) {
    report(error);
    throw error;
  }
  try {
    const stored = await send(file, code);
    if (!stored.objectId) throw new Error(`data error: ${JSON.stringify(stored)}`);
    return { ...infoOf(file, stored, stored.objectId, stored.index ?? 0), randomKey };
  } catch (error) {
    // A cancelled upload needs no warning.
    if (messageOf(error) !== CANCELED) console.warn('upload failed', messageOf(error));
    report(error);
    throw new Error(`upload failed, ${messageOf(error)}`, { cause: error });
  }
};

/** Uploads one file of a list, unless it is already uploaded. */
const storeOne = async (file: UploadSourceFile, index: number, tenantId: Id): Promise<UploadedFileInfo> => {
  if (file.objectId) return infoOf(file, {}, file.objectId, index);
  const stored = await send(file, await requestCode(file, tenantId));
  if (!stored.name || !stored.objectId) throw new Error(stored.message ?? '');
  return infoOf(file, stored, stored.objectId, index);
};

type BatchResult<T> = [status: 'success', files: T[]] | [status: 'fail', error: unknown];

/**
 * Uploads the files one after another. A failure does not stop the others, but the file's result has an `error` and no
 * object id. Check for that before using the list in a form.
 */
export const asyncUploadFiles = async (
  files: UploadSourceFile[],
  callback: (...result: BatchResult<UploadResult>) => void,
  tenantId: Id = 0,
): Promise<void> => {
  const results: UploadResult[] = [];
  for (const [index, file] of files.entries()) {
    try {
      results.push(await storeOne(file, index, tenantId));
    } catch (error) {
      console.warn('upload failed', messageOf(error));
      emit('uploadProcessError', file.randomKey ?? '', null);
      results.push({ ...file, index, error: t('上传失败') } satisfies FailedUpload);
    }
  }
  callback('success', results);
};

/** Uploads all files in parallel. Rejects with the first failure, whose message contains the file's name. */
export const uploadAll = (files: UploadSourceFile[], tenantId: Id = 0): Promise<UploadedFileInfo[]> =>
  Promise.all(
    files.map((file, index) =>
      storeOne(file, index, tenantId).catch((error) => {
        throw new Error(`${t('上传失败')} ${file.name} ${messageOf(error)}`.trim(), { cause: error });
      }),
    ),
  );

/** Like `uploadAll`, with a callback. */
export const upLoadFiles = async (
  files: UploadSourceFile[],
  callback: (...result: BatchResult<UploadedFileInfo>) => void,
  tenantId: Id = 0,
): Promise<void> => {
  const result = await uploadAll(files, tenantId).then(
    (stored): BatchResult<UploadedFileInfo> => ['success', stored],
    (error): BatchResult<UploadedFileInfo> => ['fail', error],
  );
  callback(...result);
};
