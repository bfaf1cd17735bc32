import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered, RequestError } from '#/transport/RequestError';
import { getData } from '#/transport/rest';
import { LocalDataFileLoader } from '../answers';
import { OfflineBillData, OfflineTaskData, userFolder } from '../fileStore';
import { fetchAttachment, filePath, previewPath } from '../projectQueues/items/attachments';
import { isRefused, serverRequests } from '../projectQueues/serverRequests';
import { arrive } from './arrivals';
import type { BillJob } from './BillJob';
import { type BillKind, BillStore, type ListedBill } from './BillStore';
import { type Ask, billSources, filesIn, listBills, outdatedBills } from './billSources';
import { infoIn } from './infoIn';

/** So many bills come at the same time: a weak line is used, and the client stays quick. */
const AT_ONCE = 3;

interface Place {
  owner: string;
  store: BillStore;
  ask: Ask;
}

/** Where the bills of the present user and project belong, wherever he goes meanwhile. */
export const presentPlace = (owner = userFolder()): Place => ({
  owner,
  store: new BillStore(),
  ask: serverRequests().ask,
});

/** What a list would say of a bill that has changed. */
const listed = (bill: ListedBill, detail: unknown): ListedBill => ({ ...bill, ...infoIn(detail) });

/** Brings one bill with its photos. It counts as here only once all of it is. */
const downloadBill = (type: BillKind, bill: ListedBill, place: Place, hasChanged = false): Promise<void> =>
  arrive(() => bring(type, bill, place, hasChanged));

const bring = async (
  type: BillKind,
  bill: ListedBill,
  { owner, store, ask }: Place,
  hasChanged: boolean,
): Promise<void> => {
  const { projectId } = store;
  const data = OfflineBillData(owner);
  const read = (path: string) => ask((options) => getData(path, {}, { ...options, asSent: true }));
  const path = billSources[type].detail(projectId, bill);
  const reply = await read(path);
  if (!infoIn(reply.data).id) throw new Error(t('服务器没有返回数据'));
  await LocalDataFileLoader.keep(data, path, reply);
  const begunPath = billSources[type].begun?.(projectId, listed(bill, reply.data));
  const begun = begunPath ? await read(begunPath) : undefined;
  if (begunPath && begun?.data) await LocalDataFileLoader.keep(data, begunPath, begun);
  // Another copy came with a to-do; the older of the two may not answer.
  const todos = OfflineTaskData(owner);
  if (await todos.has(path)) await LocalDataFileLoader.keep(todos, path, reply);
  const files = filesIn([reply.data, begun?.data]);
  for (const file of files) {
    const [error] = (await fetchAttachment(file, data, ask, true)).filter((reason) => !isRefused(reason));
    if (error) throw error;
  }
  const names = files.flatMap(({ objectId = '' }) => [filePath(objectId), previewPath(objectId)]);
  await store.save(type, hasChanged ? listed(bill, reply.data) : bill, [
    path,
    ...(begunPath ? [begunPath] : []),
    ...names,
  ]);
};

/** Brings a copy up to date. False where it has gone: the bill was deleted, or is none of the user's business any more. */
export const renewBill = async (type: BillKind, bill: ListedBill, place: Place): Promise<boolean> => {
  try {
    await downloadBill(type, bill, place, true);
    return true;
  } catch (error) {
    if (!isRefused(error)) throw error;
    await place.store.remove(type, bill.id);
    return false;
  }
};

/** What a job needs of its queue. */
interface Help {
  /** Tells the pages how far it is. */
  tell(): void;
}

/**
 * Brings all bills that fit a condition. What the device has already as the server last changed it is not asked for
 * again, so that a download that was broken off goes on where it was.
 */
export const downloadBills = async (job: BillJob, owner: string, { tell }: Help): Promise<void> => {
  const place = presentPlace(owner);
  job.progress = 0;
  const checkPaused = () => {
    if (job.progress === null) throw new Error(t('已暂停'));
  };
  const bills = await listBills(place.ask, job.type, job.projectId, job, owner);
  checkPaused();
  Object.assign(job, { progress: 0, total: bills.length });
  tell();

  const waiting = [...bills];
  let missing = 0;
  let silence: unknown;
  const work = async () => {
    for (let bill = waiting.shift(); bill; bill = waiting.shift()) {
      try {
        if (!(await place.store.isCurrent(job.type, bill))) await downloadBill(job.type, bill, place);
      } catch (error) {
        // Without a network or a login none of the others would come.
        if (!reachesServer() || (error instanceof RequestError && error.needLogin)) throw error;
        // One that was deleted meanwhile, or is none of the user's business any more.
        if (isRefused(error)) job.total -= 1;
        else missing += 1;
        if (isUnanswered(error)) silence = error;
        logError('a bill for work without a network', error);
        checkPaused();
        if (isRefused(error)) continue;
      }
      checkPaused();
      job.progress = (job.progress ?? 0) + 1;
      tell();
    }
  };
  const end = (error: unknown) => {
    waiting.length = 0;
    throw error;
  };
  // Nobody may be at work any more when the job rests.
  const results = await Promise.allSettled(Array.from({ length: AT_ONCE }, () => work().catch(end)));
  const broken = results.find((result) => result.status === 'rejected');
  if (broken) throw broken.reason;
  for (const bill of outdatedBills(job, await place.store.list(job.type), bills)) {
    checkPaused();
    await renewBill(job.type, bill, place);
  }
  if (missing) throw new Error(t('{{count}}条单据未能缓存，请重试', { count: missing }), { cause: silence });
};
