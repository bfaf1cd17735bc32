import { BASE_UPLOAD_URL } from '#/core/env';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { emit, on } from '#/platform/events';
import type { HttpAnswer } from '#/platform/http';
import { TransferFailed, upload } from '#/platform/transfer';
import { failOnDeadLine } from '../deadLine';
import { query } from '../query';
import { refusalText } from '../RequestError';
import { RequestError, requestJSON } from '../request';
import type { TransferCallbacks, UploadSourceFile } from './uploadTypes';

export const CANCELED = 'canceled!';

/** Name and content of an upload: the browser's file, or a path with its scheme. */
export interface UploadSource {
  name: string;
  file?: Blob;
  path?: string;
  thumbnailPath?: string;
  taskCallback?: () => TransferCallbacks;
}

/** The record that the storage creates for a file. */
export type StoredFile = Partial<Omit<UploadSourceFile, 'file'>> & {
  index?: number;
  message?: string;
  /** Revision number of the document. */
  versionIndex?: number;
};

interface CodeDetails {
  digest?: string;
  tenantId?: Id;
  preObjectId?: string;
  /** The document store from which the file comes. */
  containerId?: Id;
}

/** Requests the permission to upload a file. The code is the `data` of the reply's body. */
export const operationCode = (name: string, length: number, details: CodeDetails) =>
  requestJSON<{ data?: string }>('/kelvo/attachment/operationCode', {
    method: 'POST',
    body: JSON.stringify({ name, length, ...details }),
    // The queue uploads files even while their project is in offline mode.
    forceFetch: true,
    // Two identical photos need separate codes, so this request gets no idempotency key.
    kind: 'read',
  });

const contentOf = ({ name, file, path }: UploadSource) => {
  if (file) return { file, name };
  if (path) return { path, name };
  throw new Error(`no content: ${name}`);
};

/** Replaces an upload error by its reason. The server sends it in the body, a proxy sends only a status. */
const explained = async (error: unknown): Promise<unknown> => {
  const answer = error instanceof TransferFailed ? error.answer : undefined;
  if (!answer) return error;
  const body = await answer.text();
  const reason = refusalText(body) || (answer.status === 413 ? t('文件过大，服务器无法接收') : t('上传失败'));
  return new RequestError(reason, { response: answer, body });
};

/** An empty reply or a web page comes from a proxy or a public Wi-Fi. It counts as no reply. */
const storedIn = async (answer: HttpAnswer): Promise<StoredFile> => {
  const stored = await answer.json<StoredFile | null>().catch(() => null);
  if (!stored) throw new RequestError(t('上传失败'));
  return stored;
};

/**
 * Uploads a file to the object storage with its operation code. `randomKey` identifies the transfer in the upload
 * events. The event "uploadProcessCancel" with this key or "all" cancels it.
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
    const answer = await failOnDeadLine((onAlive) => {
      alive = onAlive;
      return job.done;
    }, job.cancel);
    const stored = await storedIn(answer);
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
