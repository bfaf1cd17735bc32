import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { isOnItsWay, TaskItemStates } from '../projectQueues/states';
import { TaskQueue } from '../projectQueues/TaskQueue';
import { onePerFolder } from '../runner';
import { tidyUp } from './arrivals';
import type { BillJob } from './BillJob';
import { type BillKind, BillStore } from './BillStore';
import { downloadBills } from './downloadBills';

const { isEqual, finished } = TaskItemStates;

/** How often the pages hear of a job that is running, and how often the device notes how far it is. */
const TELL = 300;

const makeQueue = () => {
  const store = new BillStore();
  let told = 0;
  const queue: TaskQueue<BillJob> = new TaskQueue<BillJob>('billDataTask', {
    run: (job, owner) =>
      downloadBills(job, owner, {
        tell: () => {
          if (Date.now() - told < TELL) return;
          told = Date.now();
          queue.sendChangedNotice();
        },
      }),
    isHere: async ({ type, total }) => !total || (await store.count(type)) > 0,
  });
  return queue;
};

const queueHere = onePerFolder(makeQueue);

/** The downloads of bills that the user has begun in the present project. Those that are done say what he has here. */
export const billJobs = () => queueHere().load();

/** What the user has of bills in the present project. Whoever works on that for a while takes it once. */
export const billsHere = () => ({ queue: queueHere(), store: new BillStore() });

export const isDone = ({ taskItemState }: BillJob): boolean => isEqual(taskItemState, finished);

/** Whether a job is at work, or waits for its turn. */
export const isAtWork = (job: BillJob): boolean => job.progress !== null && isOnItsWay(job);

export const startJob = async (job: BillJob, queue = queueHere()): Promise<void> => {
  await queue.load();
  if (!queue.findTask(job.id)) await queue.addTask(job);
  job.progress ??= 0;
  await queue.startTask(job);
};

/** Lets a job rest, with what it has brought. Resolves when it does. */
export const pauseJob = async (job: BillJob, queue = queueHere()): Promise<void> => {
  await queue.load();
  job.progress = null;
  queue.sendChangedNotice();
  if (isEqual(job.taskItemState, TaskItemStates.running)) {
    await new Promise<void>((rested) => void queue.run(() => rested()));
  } else {
    await queue.stopTask(job);
    await queue.saveTask(job);
  }
};

/** Gives a job up. The bills that it has brought stay. */
export const cancelJob = async (job: BillJob, queue = queueHere()): Promise<void> => {
  await pauseJob(job, queue);
  // It may have come to its end just before.
  if (!isDone(job)) await queue.deleteTask(job);
};

/** What is done of a kind, the newest first. */
export const finishedJobs = async (kind: BillKind): Promise<BillJob[]> =>
  (await billJobs()).taskItems.filter((job) => job.type === kind && isDone(job)).sort((a, b) => b.ctime - a.ctime);

/** What is still being brought of a kind. */
export const jobsAtWork = async (kind: BillKind): Promise<BillJob[]> =>
  (await billJobs()).taskItems.filter((job) => job.type === kind && isAtWork(job));

/** Takes the bills of a kind off the device, but for those that are needed, and the word that they are here. */
export const clearBills = async (
  kind: BillKind,
  isNeeded: (id: Id) => boolean,
  { queue, store } = billsHere(),
): Promise<void> => {
  const jobs = (await queue.load()).taskItems.filter(({ type }) => type === kind);
  if (jobs.some(isAtWork)) throw new Error(t('正在缓存，请稍后再试'));
  const done = jobs.filter(isDone);
  // First the word: nobody may rely on bills that are gone.
  if (done.length) await queue.deleteTask(...done);
  await tidyUp(() => store.drop(kind, isNeeded));
};
