import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { withoutNulls } from '#/core/withoutNulls';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered, RequestError } from '#/transport/RequestError';
import { getData } from '#/transport/rest';
import { OfflineBillData, OfflineTaskData, userFolder } from '../../dataFolders';
import { fetchAttachment, filePath, previewPath } from '../../projectQueues/items/attachments';
import { isRefused, isWithheld, serverRequests } from '../../projectQueues/serverRequests';
import { LocalDataFileLoader } from '../../storedReplies';
import { recordOfDetail } from '../recordOfDetail';
import type { BillJob } from './BillJob';
import { type BillKind, BillStore, type ListedBill } from './BillStore';
import { type Ask, billSources, filesIn, listBills, outdatedBills } from './billSources';
import { runDownload } from './storeLock';

/**
 * The number of bills that are downloaded at the same time. This makes use of a weak connection and keeps the client
 * fast.
 */
const AT_ONCE = 3;

interface Place {
  owner: string;
  store: BillStore;
  ask: Ask;
  /** What several bills need is requested only once. All of them wait for it. */
  shared: Map<string, Promise<unknown>>;
}

/** The folder, store and requests for the current user and project, which stay the same if the user goes elsewhere. */
export const presentPlace = (owner = userFolder()): Place => ({
  owner,
  store: new BillStore(),
  ask: serverRequests().ask,
  shared: new Map(),
});

/** A changed bill, as a list would show it. */
const listed = (bill: ListedBill, detail: unknown): ListedBill =>
  withoutNulls({ ...bill, ...recordOfDetail(detail) }) as ListedBill;

/** Downloads one bill with its photos. The bill counts as downloaded only when all of it is stored. */
const downloadBill = (type: BillKind, bill: ListedBill, place: Place, hasChanged = false): Promise<void> =>
  runDownload(() => loadAndSave(type, bill, place, hasChanged));

const loadAndSave = async (
  type: BillKind,
  bill: ListedBill,
  { owner, store, ask, shared }: Place,
  hasChanged: boolean,
): Promise<void> => {
  const { projectId } = store;
  const data = OfflineBillData(owner);
  const read = (path: string) => ask((options) => getData(path, {}, { ...options, asSent: true }));
  const path = billSources[type].detail(projectId, bill);
  const reply = await read(path);
  if (!recordOfDetail(reply.data).id) throw new Error(t('服务器没有返回数据'));
  await LocalDataFileLoader.keep(data, path, reply);
  const present = withoutNulls(listed(bill, reply.data)) as ListedBill;
  const further = billSources[type].further?.(projectId, present) ?? [];
  const bring = async (wanted: string): Promise<unknown> => {
    try {
      const more = await read(wanted);
      if (more.data) await LocalDataFileLoader.keep(data, wanted, more);
      return more.data;
    } catch (error) {
      if (isRefused(error)) return undefined;
      // The next bill that needs it tries again.
      shared.delete(wanted);
      throw error;
    }
  };
  const found: unknown[] = [reply.data];
  for (const wanted of further) {
    const arrival = shared.get(wanted) ?? bring(wanted);
    shared.set(wanted, arrival);
    found.push(await arrival);
  }
  // A to-do has a copy of its own, which must not be older than this one.
  const todos = OfflineTaskData(owner);
  if (await todos.has(path)) await LocalDataFileLoader.keep(todos, path, reply);
  const files = filesIn(found);
  for (const file of files) {
    const [error] = (await fetchAttachment(file, data, ask, true)).filter((reason) => !isRefused(reason));
    if (error) throw error;
  }
  const names = files.flatMap(({ objectId = '' }) => [filePath(objectId), previewPath(objectId)]);
  await store.save(type, hasChanged ? present : bill, [path, ...further, ...names]);
};

/**
 * Updates a copy. Returns false if the copy was removed, because the bill is deleted or the user may no longer read it.
 */
export const renewBill = async (type: BillKind, bill: ListedBill, place: Place): Promise<boolean> => {
  try {
    await downloadBill(type, bill, place, true);
    return true;
  } catch (error) {
    if (!isWithheld(error)) throw error;
    await place.store.remove(type, bill.id);
    return false;
  }
};

/** The functions of the queue that a job needs. */
interface Help {
  /** Informs the pages about the progress. */
  report(): void;
}

/**
 * Downloads all bills that match a condition. Bills whose latest version is on the device are not requested again, so
 * an interrupted download continues where it was.
 */
export const downloadBills = async (job: BillJob, owner: string, { report }: Help): Promise<void> => {
  const place = presentPlace(owner);
  job.progress = 0;
  const checkPaused = () => {
    if (job.progress === null) throw new Error(t('已暂停'));
  };
  const bills = await listBills(place.ask, job.type, job.projectId, job, owner);
  checkPaused();
  Object.assign(job, { progress: 0, total: bills.length });
  report();

  const waiting = [...bills];
  let missing = 0;
  let silence: unknown;
  const work = async () => {
    for (let bill = waiting.shift(); bill; bill = waiting.shift()) {
      try {
        if (!(await place.store.isCurrent(job.type, bill))) await downloadBill(job.type, bill, place);
      } catch (error) {
        // Without a network or a login, the other bills would fail, too.
        if (!reachesServer() || (error instanceof RequestError && error.needLogin)) throw error;
        // The bill was deleted meanwhile, or the user may no longer read it.
        if (isWithheld(error)) job.total -= 1;
        else missing += 1;
        if (isUnanswered(error)) silence = error;
        logError('a bill for work without a network', error);
        checkPaused();
        if (isWithheld(error)) continue;
      }
      checkPaused();
      job.progress = (job.progress ?? 0) + 1;
      report();
    }
  };
  const end = (error: unknown) => {
    waiting.length = 0;
    throw error;
  };
  // All parallel downloads must have stopped before the job counts as paused.
  const results = await Promise.allSettled(Array.from({ length: AT_ONCE }, () => work().catch(end)));
  const broken = results.find((result) => result.status === 'rejected');
  if (broken) throw broken.reason;
  for (const bill of outdatedBills(job, await place.store.list(job.type), bills)) {
    checkPaused();
    await renewBill(job.type, bill, place);
  }
  checkPaused();
  if (missing) throw new Error(t('{{count}}条单据未能缓存，请重试', { count: missing }), { cause: silence });
};
