import { t } from '#/core/i18n';
import type { Progress } from './httpTypes';
import { type Download, type DownloadRequest, type DownloadResult, TransferFailed } from './transferTypes';

export interface DownloadTask {
  url: string;
  headers?: Record<string, string>;
  path: string;
  inBackground?: boolean;
  signal: AbortSignal;
  /** Called once before the first bytes and then whenever some have arrived. The total is 0 while it is unknown. */
  onProgress: Progress;
}

/** Files that may be an HTML page, or whose type the name does not show. */
const mayBePage = /(^|\/)[^./]*$|\.(html?|tmp|bin|data)$/i;

/** A public Wi-Fi may send its login page with status 200 in place of a file. It must not be stored as that file. */
export const refusePage = (
  { url, path }: Pick<DownloadTask, 'url' | 'path'>,
  type?: string | null,
  stop?: () => void,
): void => {
  if (!type?.startsWith('text/html') || mayBePage.test(path) || /\.html?(\?|$)/i.test(url)) return;
  stop?.();
  throw new TransferFailed(t('下载失败'), 0);
};

interface Running {
  result: Promise<DownloadResult>;
  stopper: AbortController;
  /** The callers that wait for this download, by their job id. */
  waiting: Map<number, { request: DownloadRequest; stop: (reason: Error) => void }>;
  total?: number;
}

const cancelled = () => new TransferFailed(t('下载已取消'), 0);

/** Keeps track of running downloads. A request for a file that is already being downloaded joins that download. */
export const downloads = (transport: (task: DownloadTask) => Promise<DownloadResult>) => {
  const running = new Map<string, Running>();
  let lastId = 0;

  const start = (key: string, { url, headers, path, inBackground }: DownloadRequest): Running => {
    const stopper = new AbortController();
    const waiting: Running['waiting'] = new Map();
    let lastPercent = 0;
    const onProgress: Progress = (done, total) => {
      if (job.total === undefined) {
        job.total = total;
        for (const [id, { request }] of waiting) request.onBegin?.({ id, contentLength: total });
      }
      const percent = total ? Math.floor((100 * done) / total) : 0;
      if (done === 0 || (total && percent === lastPercent)) return;
      lastPercent = percent;
      for (const { request } of waiting.values()) request.onProgress?.(done, total);
    };
    const result = transport({ url, headers, path, inBackground, signal: stopper.signal, onProgress })
      .then((answer) => {
        if (answer.status < 200 || answer.status > 299) {
          throw new TransferFailed(t('下载失败, statusCode: {{status}}', { status: answer.status }), answer.status);
        }
        return answer;
      })
      .finally(() => {
        if (running.get(key) === job) running.delete(key);
      });
    const job: Running = { result, stopper, waiting };
    return job;
  };

  return {
    download: (request: DownloadRequest): Download => {
      lastId += 1;
      const id = lastId;
      const key = `${request.path}\n${request.url}`;
      const job = running.get(key) ?? start(key, request);
      running.set(key, job);
      const done = new Promise<DownloadResult>((resolve, reject) => {
        job.waiting.set(id, { request, stop: reject });
        job.result.then(resolve, reject);
      });
      if (job.total !== undefined) request.onBegin?.({ id, contentLength: job.total });
      return { id, done };
    },

    /** Ends a download by its job id, and its promise rejects. Others that wait for the same file still get it. */
    stopDownload: (id: number): void => {
      for (const [key, { waiting, stopper }] of running) {
        const own = waiting.get(id);
        if (!own) continue;
        waiting.delete(id);
        own.stop(cancelled());
        if (waiting.size === 0) {
          running.delete(key);
          stopper.abort();
        }
      }
    },
  };
};
