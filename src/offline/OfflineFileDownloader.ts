import { logError } from '#/core/log';
import { md5 } from '#/platform/crypto';
import { folders } from '#/platform/storage/files';
import { type DownloadResult, download, stopDownload } from '#/platform/transfer';
import { type FileAnswer, type RequestOptions, type RequestTask, requestFile } from '#/transport/request';
import type { TransferCallbacks } from '#/transport/uploads';
import { copyInto } from './safeFiles';

type Callbacks = () => TransferCallbacks;

interface Transfer<Result> extends RequestTask {
  done: Promise<Result>;
}

/** The target of a transfer if the caller gives none. The same name always means the same file. */
const temporaryPath = (name: string) => `${folders.temp}/quarinLocalStoreData/download/${md5(name)}.tmp`;

/** Lets the caller watch a transfer and cancel it. Resolves to null if the caller handles the error. */
const watch = async <Result>(
  callbacks: Callbacks | undefined,
  begin: (onProgress: (done: number, total: number) => void) => Transfer<Result>,
): Promise<Result | null> => {
  const { checkCanceled, onStart, onProgress, onFinish, onError } = callbacks?.() ?? {};
  if (checkCanceled?.()) throw new Error('canceled!');
  const job: Transfer<Result> = begin((done, total) => {
    if (checkCanceled?.(job)) job.cancel();
    else onProgress?.(done, total, job);
  });
  onStart?.(job);
  try {
    const result = await job.done;
    if (checkCanceled?.(job)) throw new Error('canceled!');
    onFinish?.();
    return result;
  } catch (error) {
    logError('下载失败', error);
    if (onError?.(error)) return null;
    throw error;
  }
};

const fetchBy =
  (inBackground: boolean) =>
  (url: string, name: string, target?: string, callbacks?: Callbacks): Promise<DownloadResult | null> =>
    watch(callbacks, (onProgress) => {
      const { id, done } = download({ url, path: target ?? temporaryPath(name), inBackground, onProgress });
      return { done, cancel: () => stopDownload(id) };
    });

/** Transfers into files of the offline store. A target changes only when the new file is complete. */
export const OfflineFileDownloader = {
  copyF: copyInto,

  /**
   * Downloads from an address that needs no login, such as a signed one. Without a connection it fails after a while.
   */
  fetch: fetchBy(false),

  /** The same for large files that no page waits for. iPhones continue them while the client is in the background. */
  fetchInBackground: fetchBy(true),

  /**
   * Like `fetch`, for requests with a method, a body or headers. Requests to the client's own hosts include the login.
   */
  fetchPost: (
    url: string,
    options: RequestOptions,
    name: string,
    target?: string,
    callbacks?: Callbacks,
  ): Promise<FileAnswer | null> =>
    watch(callbacks, (onProgress) => {
      const stopper = new AbortController();
      const progress: RequestOptions['progress'] = (done, total) => onProgress(done, total);
      const request: RequestOptions = { method: 'GET', ...options, progress, signal: stopper.signal };
      return {
        done: requestFile(url, request, '', target ?? temporaryPath(name)),
        cancel: () => stopper.abort(),
      };
    }),
};
