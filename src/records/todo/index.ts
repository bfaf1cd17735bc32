import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { noNetworkError } from '#/transport/deadLine';
import { NetWorkUtil } from '#/transport/network';
import { toastServerMessage } from '#/transport/showFailure';
import { isOffNetwork } from '#/widgets/lists/RecordLoader';
import { Toast } from '#/widgets/overlay/Toast';
import { byTime, fromFixPoints, fromPlanNodes, fromSafety, fromStatistics, fromTasks, type ToDoItem } from './items';
import { fixPointToDos, loadTasks, openRounds, planToDos, safetyToDos, statisticToDos } from './sources';

export { refreshListAndNumber } from '#/services/todo';
export {
  TO_DO_TYPE_FIX,
  TO_DO_TYPE_SAFETY,
  TO_DO_TYPE_STATISTIC,
  TO_DO_TYPE_TASK,
  type ToDoItem,
} from './items';
export { todoSlots } from './slots';

/** Topics that reload the lists of to-dos. */
export const MY_TO_DO_LIST = 'MY_TO_DO_LIST';
/** @public */
export const MY_TO_DO_LIST_MAIN = 'MY_TO_DO_LIST_MAIN';

/** What the list page shows: inspections and rounds, or tasks to approve. */
export const PAGE_TYPE_TODO = 'PAGE_TYPE_TODO';
export const PAGE_TYPE_STANDARD_TODO = 'PAGE_TYPE_STANDARD_TODO';

/** `failure` is set if the list is empty because it couldn't be loaded. */
type OnItems = (items: ToDoItem[], failure?: unknown) => void;
/** The count is undefined if it couldn't be loaded. */
type OnCount = (count?: number) => void;

const hasNetwork = async (): Promise<boolean> => {
  const connected = await NetWorkUtil.isNetWorkConnected();
  if (!connected) Toast.info(t('暂无网络，请稍后重试'));
  return connected;
};

/** Loads the to-dos of all sources. If one source fails, `onMissing` gets its error and the others are still shown. */
const loadItems = async (projectId: Id, onMissing?: (error: unknown) => void): Promise<ToDoItem[]> => {
  if (!(await NetWorkUtil.isNetWorkConnected())) {
    const rounds = fromFixPoints(await openRounds(projectId));
    // All other to-dos are only on the server.
    if (!rounds.length) throw noNetworkError();
    return rounds;
  }
  const sources = await Promise.allSettled([
    fixPointToDos(projectId).then(fromFixPoints),
    statisticToDos(projectId).then(fromStatistics),
    safetyToDos(projectId).then(fromSafety),
  ]);
  const silent = sources.find((source) => source.status === 'rejected');
  if (silent && sources.every(({ status }) => status === 'rejected')) throw silent.reason;
  if (silent) onMissing?.(silent.reason);
  return sources.flatMap((source) => (source.status === 'fulfilled' ? source.value : []));
};

/** Calls the callback exactly once, even if loading fails. */
const loadAndCall = async (
  load: (onMissing: (error: unknown) => void) => Promise<ToDoItem[]>,
  callback: OnItems,
): Promise<void> => {
  let items: ToDoItem[] = [];
  let failure: unknown;
  const missing: unknown[] = [];
  try {
    items = byTime(await load((error) => missing.push(error)));
  } catch (error) {
    failure = error;
  }
  const [reason = failure] = missing;
  // Without a network, only the list says so. A toast would replace the message that a change waits to be sent.
  if (reason && !isOffNetwork(failure)) toastServerMessage(reason, t('加载失败'));
  // If a source has failed, an empty list doesn't mean that there is nothing to do.
  callback(items, items.length ? undefined : reason);
};

/** The inspections and rounds that the user has to do, earliest first. Without a network, only those on the device. */
export const getToDoList = ({ projectId }: { projectId: Id }, callback: OnItems): Promise<void> =>
  loadAndCall((onMissing) => loadItems(projectId, onMissing), callback);

const countAndCall = async (load: () => Promise<unknown[]>, callback: OnCount): Promise<void> => {
  let count: number | undefined;
  if (await hasNetwork()) {
    try {
      count = (await load()).length;
    } catch (error) {
      logError('number of to-dos', error);
    }
  }
  callback(count);
};

export const getToDoListNum = (projectId: Id, callback: OnCount): Promise<void> =>
  countAndCall(() => loadItems(projectId), callback);

/** The tasks that the user has to approve, most urgent first. */
export const getStandardToDoList = async ({ projectId }: { projectId: Id }, callback: OnItems): Promise<void> => {
  if (await hasNetwork()) await loadAndCall(async () => fromTasks(await loadTasks(projectId)), callback);
  else callback([], noNetworkError());
};

export const getStandardToDoListNum = (projectId: Id, callback: OnCount): Promise<void> =>
  countAndCall(() => loadTasks(projectId), callback);

/** @public */
export const getProjectNodeList = async (projectId: Id, asItems = false) => {
  const nodes = await planToDos(projectId);
  return asItems ? fromPlanNodes(nodes) : nodes;
};
