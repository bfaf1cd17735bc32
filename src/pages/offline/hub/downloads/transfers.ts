import { DOCTYPE_DRAWING, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import { type BillJob, billJobs, cancelJob, isDone, isJobActive, pauseJob, startJob } from '#/offline/bills';
import { type FileTaskItem, isFinished, isRunning, isWaiting } from '#/offline/documentTransfers';
import { packageQueue, problemOf } from '#/offline/models';
import { queueTopic } from '#/offline/projectQueues';

/** A download of any kind. */
export interface Transfer {
  id: string;
  kind: BillJob['type'] | 'model' | 'blueprint';
  title: string;
  subTitle: string;
  /** Undefined while the download is paused. */
  progress?: number;
  total?: number;
  problem?: string;
  start: () => Promise<unknown>;
  pause: () => Promise<unknown>;
  cancel: () => Promise<unknown>;
}

/** Events after which the list has to be loaded again. */
export const transferTopics = [queueTopic('billDataTask'), 'transUpdate'] as const;

const ofJob = (job: BillJob): Transfer => {
  const { id, type, title, timeText, subTitle, progress, total, errorMsg } = job;
  const isMoving = isJobActive(job);
  return {
    id,
    kind: type,
    title: t(title),
    subTitle: `${t(timeText)}${subTitle.replace(/[^ ()]+/g, (state) => t(state))}`,
    // Never show a full ring, because it would mean that the download is complete.
    progress: isMoving ? Math.min(progress ?? 0, total - 1) : undefined,
    total: isMoving ? Math.max(total, 1) : undefined,
    problem: !isMoving && progress !== null ? errorMsg : undefined,
    start: () => startJob(job),
    pause: () => pauseJob(job),
    cancel: () => cancelJob(job),
  };
};

const ofPackage = (item: FileTaskItem): Transfer => {
  const queue = packageQueue();
  const isMoving = isRunning(item) || isWaiting(item);
  return {
    id: item.randomKey,
    kind: item.baseUrl === docTypeToBaseUrl(DOCTYPE_DRAWING) ? 'blueprint' : 'model',
    title: item.name,
    subTitle: '',
    progress: isMoving ? Math.min(item.progress, item.size - 1) : undefined,
    total: isMoving ? Math.max(item.size, 1) : undefined,
    problem: !isMoving && item.error ? problemOf(item) : undefined,
    start: () => queue.changeState(item),
    pause: () => queue.changeState(item, true),
    cancel: () => queue.deleteTask(item),
  };
};

/** All downloads that are not complete, running or paused. Bills come first, with the newest at the top. */
export const loadTransfers = async (): Promise<Transfer[]> => {
  const queue = packageQueue();
  const [jobs] = await Promise.all([billJobs(), queue.load()]);
  const open = jobs.taskItems.filter((job) => !isDone(job)).sort((a, b) => b.ctime - a.ctime);
  return [...open.map(ofJob), ...queue.taskItems.filter((item) => !isFinished(item)).map(ofPackage)];
};
