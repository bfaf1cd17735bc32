import { BASE_UPLOAD_URL } from '#/core/env';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { emit, on } from '#/platform/events';
import { TransferFailed, upload } from '#/platform/transfer';
import { query } from '../query';
import { refusalText } from '../RequestError';
import { RequestError, requestJSON } from '../request';
import { whileAnswered } from '../silence';
import type { TransferCallbacks, UploadSourceFile } from './records';

export const CANCELED = 'canceled!';

/** Name and bytes of one upload: the browser's file, or a path with its scheme. */
export interface UploadSource {
  name: string;
  file?: Blob;
  path?: string;
  thumbnailPath?: string;
  taskCallback?: () => TransferCallbacks;
}

/** The record that the storage keeps of a file. */
export type StoredFile = Partial<Omit<UploadSourceFile, 'file'>> & {
  index?: number;
  message?: string;
  /** Which revision of a document it has become. */
  versionIndex?: number;
};

interface CodeDetails {
  digest?: string;
  tenantId?: Id;
  preObjectId?: string;
  /** The document store that the file comes from. */
  containerId?: Id;
}

/** The permission to store one file; the code is the `data` of the reply's body. */
export const operationCode = (name: string, length: number, details: CodeDetails) =>
  requestJSON<{ data?: string }>('/kelvo/attachment/operationCode', {
    method: 'POST',
    body: JSON.stringify({ name, length, ...details }),
    // The queue sends files while their project still works offline.
    forceFetch: true,
    // Two equal photos get a code each.
    asks: true,
  });

const contentOf = ({ name, file, path }: UploadSource) => {
  if (file) return { file, name };
  if (path) return { path, name };
  throw new Error(`no content: ${name}`);
};

/** Whoever refuses the bytes of a file says why in the body of his answer; a server in between only by its status. */
const explained = async (error: unknown): Promise<unknown> => {
  const answer = error instanceof TransferFailed ? error.answer : undefined;
  if (!answer) return error;
  const body = await answer.text();
  const reason = refusalText(body) || (answer.status === 413 ? t('文件过大，服务器无法接收') : t('上传失败'));
  return new RequestError(reason, { response: answer, body });
};

/**
 * Sends one file to the object storage under its operation code. `randomKey` names the transfer in the upload events;
 * the event "uploadProcessCancel" with that key, or with "all", ends it.
 */
export const uploadFileBlob = async (
  randomKey: string | undefined,
  source: UploadSource,
  code: string,
  progress?: (written: number, total: number) => void,
): Promise<StoredFile> => {
  const callbacks = source.taskCallback?.() ?? {};
  if (callbacks.checkCanceled?.()) throw new Error(CANCELED);

  const key = randomKey ?? '';
  let canceled = false;
  let alive: () => void = () => undefined;
  const cancel = () => {
    canceled = true;
    job.cancel();
  };
  const job = upload({
    url: `${BASE_UPLOAD_URL}/pfo/v1/upload?${query({ operationCode: code })}`,
    method: 'POST',
    file: contentOf(source),
    onProgress: (written, total) => {
      alive();
      if (callbacks.checkCanceled?.(job)) return cancel();
      emit('uploadProcessPercent', key, written, total, true, cancel);
      callbacks.onProgress?.(written, total, job);
      progress?.(written, total);
    },
  });
  const stopListening = on('uploadProcessCancel', (wanted) => {
    if (wanted === 'all' || wanted === randomKey) cancel();
  });
  emit('uploadProcessStart', key, true, cancel);
  callbacks.onStart?.(job);
  try {
    const answer = await whileAnswered((told) => {
      alive = told;
      return job.done;
    }, job.cancel);
    const stored = await answer.json<StoredFile>();
    emit('uploadProcessFinished', key, true);
    callbacks.onFinish?.();
    return stored;
  } catch (error) {
    if (canceled) throw new Error(CANCELED);
    const reason = await explained(error);
    callbacks.onError?.(reason);
    throw reason;
  } finally {
    stopListening();
  }
};
