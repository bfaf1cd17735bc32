import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { isUndecided } from '#/transport/RequestError';
import { isWaitingOrRunning, TaskItemStates } from '../../projectQueues/states';
import { TaskQueue } from '../../projectQueues/TaskQueue';
import { onePerFolder } from '../../runner';
import { tidyEntries } from '../knownRecords';
import type { BillJob } from './BillJob';
import { type BillKind, BillStore } from './BillStore';
import { downloadBills } from './downloadBills';
import { runRemoval } from './storeLock';

const { isEqual, taskPending, finished, failed } = TaskItemStates;

/** The shortest time between two progress events, in milliseconds. */
const REPORT_INTERVAL = 300;

const makeQueue = () => {
  const store = new BillStore();
  let lastReport = 0;
  const queue: TaskQueue<BillJob> = new TaskQueue<BillJob>('billDataTask', {
    run: (job, owner) =>
      downloadBills(job, owner, {
        report: () => {
          if (Date.now() - lastReport < REPORT_INTERVAL) return;
          lastReport = Date.now();
          queue.sendChangedNotice();
        },
      }),
    afterFailure: (error) => (isUndecided(error) ? taskPending : failed),
    keepsRunning: true,
    // There may be no event when a silent server answers again, so this tries later.
    onEnded: () => queue.taskItems.some(isInterrupted) && background.later(),
    hasData: async ({ type, total }) => !total || (await store.count(type)) > 0,
  });
  return queue;
};

const currentQueue = onePerFolder(makeQueue);

/**
 * The downloads of bills that the user has started in the current project. The finished ones show what is on the
 * device.
 */
export const billJobs = () => currentQueue().load();

/**
 * The queue and store of bills in the current project. Get them only once for longer work, because the user may change
 * the project.
 */
export const currentDownloads = () => ({ queue: currentQueue(), store: new BillStore() });

export const isDone = ({ taskItemState }: BillJob): boolean => isEqual(taskItemState, finished);

/** Whether a job runs or waits for its turn. */
export const isJobActive = (job: BillJob): boolean => job.progress !== null && isWaitingOrRunning(job);

/** Interrupted by a lost connection, a change of project or the end of the client, but not paused by the user. */
const isInterrupted = ({ taskItemState, progress }: BillJob): boolean =>
  progress !== null && isEqual(taskItemState, taskPending);

const background = keepTrying('downloads of bills', async () => {
  if (!reachesServer()) return;
  const queue = await billJobs();
  for (const job of queue.taskItems.filter(isInterrupted)) await queue.startTask(job);
});

/** Continues interrupted downloads, now and whenever the network returns. */
export const continueDownloads = background.begin;

export const startJob = async (job: BillJob, queue = currentQueue()): Promise<void> => {
  await queue.load();
  if (!queue.findTask(job.id)) await queue.addTask(job);
  job.progress ??= 0;
  await queue.startTask(job);
};

/** Pauses a job and keeps what it has downloaded. Resolves when the job has stopped. */
export const pauseJob = async (job: BillJob, queue = currentQueue()): Promise<void> => {
  await queue.load();
  job.progress = null;
  // Stored at once, because the job would otherwise continue after a restart. On a full device, this may fail.
  await queue.saveTask(job).catch((error) => logError('a download that is paused', error));
  if (isEqual(job.taskItemState, TaskItemStates.running)) {
    await new Promise<void>((rested) => void queue.run(() => rested()));
  } else {
    await queue.stopTask(job);
    await queue.saveTask(job);
  }
};

/** Cancels a job. The bills that it has downloaded stay. */
export const cancelJob = async (job: BillJob, queue = currentQueue()): Promise<void> => {
  await pauseJob(job, queue);
  // The job may have finished just before.
  if (!isDone(job)) await queue.deleteTask(job);
};

/** The user has not paused the job. */
const isWanted = ({ progress }: BillJob): boolean => progress !== null;

/** The downloads of one kind: first those that are not finished, then the others. The newest come first. */
export const jobsOf = async (kind: BillKind): Promise<BillJob[]> =>
  (await billJobs()).taskItems
    .filter((job) => job.type === kind && isWanted(job))
    .sort((a, b) => Number(isDone(a)) - Number(isDone(b)) || b.ctime - a.ctime);

/** Whether some bills would be missing offline. */
export const isJobOpen = async (): Promise<boolean> =>
  (await billJobs()).taskItems.some((job) => isWanted(job) && !isDone(job));

/** Removes the bills of one kind, except those that are needed, and the jobs that show them as downloaded. */
export const clearBills = async (
  kind: BillKind,
  isNeeded: (id: Id) => boolean,
  { queue, store } = currentDownloads(),
): Promise<void> => {
  const jobs = (await queue.load()).taskItems.filter(({ type }) => type === kind);
  if (jobs.some(isJobActive)) throw new Error(t('正在缓存，请稍后再试'));
  const gone = jobs.filter(isWanted);
  // The jobs are removed first, so that none shows bills that are gone.
  if (gone.length) await queue.deleteTask(...gone);
  await runRemoval(() => store.drop(kind, isNeeded));
  await tidyEntries({ owner: queue.owner, store });
};
