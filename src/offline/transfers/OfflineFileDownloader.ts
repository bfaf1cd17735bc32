import { logError } from '#/core/log';
import { md5 } from '#/platform/crypto';
import { folders } from '#/platform/storage/files';
import { type DownloadResult, download, stopDownload } from '#/platform/transfer';
import { type FileAnswer, type RequestOptions, type RequestTask, requestFile } from '#/transport/request';
import type { TransferCallbacks } from '#/transport/uploads';
import { copyInto } from '../safeFiles';

type Callbacks = () => TransferCallbacks;

interface Transfer<Result> extends RequestTask {
  done: Promise<Result>;
}

/** Where a transfer puts its file when the caller names no target; one name always means the same file. */
const temporaryPath = (name: string) => `${folders.temp}/quarinLocalStoreData/download/${md5(name)}.tmp`;

/** Lets the caller watch a transfer and call it off. A failure that the caller takes over gives null. */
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

/** Transfers into files of the offline store. A target changes only when the whole new file is there. */
export const OfflineFileDownloader = {
  copyF: copyInto,

  /** A plain read of an address that needs no login, such as a signed one. On a dead line it fails after a while. */
  fetch: fetchBy(false),

  /** The same for large files that nobody waits for: iPhones go on with them while the client is out of sight. */
  fetchInBackground: fetchBy(true),

  /** As `fetch`, for requests with a method, a body or headers; the client's own hosts get the login. */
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
