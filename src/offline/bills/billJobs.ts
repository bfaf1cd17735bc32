import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { isUndecided } from '../projectQueues/goingOut';
import { isOnItsWay, TaskItemStates } from '../projectQueues/states';
import { TaskQueue } from '../projectQueues/TaskQueue';
import { onePerFolder } from '../runner';
import { tidyUp } from './arrivals';
import type { BillJob } from './BillJob';
import { type BillKind, BillStore } from './BillStore';
import { downloadBills } from './downloadBills';
import { tidyEntries } from './memory';

const { isEqual, taskPending, finished, failed } = TaskItemStates;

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
    afterFailure: (error) => (isUndecided(error) ? taskPending : failed),
    // Nothing may tell when a silent server answers again.
    onOver: () => queue.taskItems.some(isBrokenOff) && background.later(),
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

/** By a lost line, a change of project or the end of the client. What its user has paused rests. */
const isBrokenOff = ({ taskItemState, progress }: BillJob): boolean =>
  progress !== null && isEqual(taskItemState, taskPending);

const background = keepTrying('downloads of bills', async () => {
  if (!reachesServer()) return;
  const queue = await billJobs();
  for (const job of queue.taskItems.filter(isBrokenOff)) await queue.startTask(job);
});

/** Goes on with what was broken off, now and whenever the network comes back. */
export const goOnWithJobs = background.begin;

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
  // At once, or it would go on with the next start. A full device may not note it.
  await queue.saveTask(job).catch((error) => logError('a download that is paused', error));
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

/** What its user has not paused. */
const isWanted = ({ progress }: BillJob): boolean => progress !== null;

/** What the device has of a kind, the newest first, and before that what is still to come. */
export const jobsOf = async (kind: BillKind): Promise<BillJob[]> =>
  (await billJobs()).taskItems
    .filter((job) => job.type === kind && isWanted(job))
    .sort((a, b) => Number(isDone(a)) - Number(isDone(b)) || b.ctime - a.ctime);

/** Whether something of any kind would be missing without a network. */
export const isJobOpen = async (): Promise<boolean> =>
  (await billJobs()).taskItems.some((job) => isWanted(job) && !isDone(job));

/** Takes the bills of a kind off the device, but for those that are needed, and the word that they are here. */
export const clearBills = async (
  kind: BillKind,
  isNeeded: (id: Id) => boolean,
  { queue, store } = billsHere(),
): Promise<void> => {
  const jobs = (await queue.load()).taskItems.filter(({ type }) => type === kind);
  if (jobs.some(isAtWork)) throw new Error(t('正在缓存，请稍后再试'));
  const gone = jobs.filter(isWanted);
  // First the word: nobody may rely on bills that are gone.
  if (gone.length) await queue.deleteTask(...gone);
  await tidyUp(() => store.drop(kind, isNeeded));
  await tidyEntries({ owner: queue.owner, store });
};
