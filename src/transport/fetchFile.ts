import { NoAnswer } from '#/platform/http';
import { readFile, writeFile } from '#/platform/storage/files';
import { download, stopDownload, TransferFailed } from '#/platform/transfer';
import { fetchRaw, noAnswer } from './fetch';
import { methodOf, type RequestOptions } from './options';
import { RequestError } from './RequestError';
import { textAnswer } from './textAnswer';

export interface FileAnswer {
  status: number;
  /** Path of the downloaded file. */
  path: string;
  json<T>(): Promise<T>;
}

const answer = (status: number, path: string): FileAnswer => ({
  status,
  path,
  json: async () => JSON.parse(await readFile(path)),
});

/** A refused download has only a status, and a cancelled one has none. */
const failed = (error: Error): never => {
  if (!(error instanceof TransferFailed) || !error.status) throw noAnswer(error);
  throw new RequestError(error.message, { response: textAnswer(error.status, '') });
};

/** A GET request is written directly to the disk, so the file can be large. Other requests are buffered in memory. */
export const fetchFile = async (
  path: string,
  options: RequestOptions,
  base: string,
  localPath: string,
): Promise<FileAnswer> => {
  const { headers = {}, progress, signal } = options;
  if (methodOf(options) !== 'GET') {
    const reply = await fetchRaw(path, options, base);
    await writeFile(localPath, await reply.base64(), 'base64');
    return answer(reply.status, localPath);
  }
  if (signal?.aborted) throw noAnswer(new NoAnswer('cancelled'));
  const task = { cancel: () => stopDownload(job.id) };
  const job = download({
    url: base + path,
    headers,
    path: localPath,
    onProgress: progress && ((received, total) => progress(received, total, task)),
  });
  // On a dead line there is no progress event in which the listener could stop the download.
  signal?.addEventListener('abort', task.cancel);
  const { status } = await job.done.catch(failed).finally(() => signal?.removeEventListener('abort', task.cancel));
  return answer(status, localPath);
};
