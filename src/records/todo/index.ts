import { QC_STATE_STAGED } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import type { BillTypeCode } from '#/services/bills';
import { presentPlace } from '#/services/tenant/place';
import { refreshListAndNumber } from '#/services/todo';
import { noNetworkError } from '#/transport/deadLine';
import { NetWorkUtil } from '#/transport/network';
import type { QueryValues } from '#/transport/query';
import { requireData } from '#/transport/request';
import * as rest from '#/transport/restPlaceholders';
import { toastServerMessage } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { showSubmitted } from '../form/showSubmitted';
import { byTime, fromFixPoints, fromPlanNodes, fromSafety, fromStatistics, fromTasks, type ToDoItem } from './items';
import { fixPointToDos, loadTasks, localFixPointToDos, planToDos, safetyToDos, statisticToDos } from './sources';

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
    const rounds = fromFixPoints(await localFixPointToDos(projectId));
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
  Toast.hide();
  const [reason = failure] = missing;
  if (reason) toastServerMessage(reason, t('加载失败'));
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

const act = async (run: () => Promise<unknown>, done: string, failed: string): Promise<void> => {
  try {
    const { isQueued } = Object(await run());
    if (isQueued) showSubmitted({ isQueued });
    else Toast.info(done);
  } catch (error) {
    logError(failed, error);
    Toast.info(failed);
    return;
  }
  refreshListAndNumber();
};

/** Loaded on demand, because home pages only need the number of to-dos at their start. */
const safety = () => import('#/services/safety');

export const deleteData = (_view: unknown, id: Id, inspectionType: string): Promise<void> =>
  act(
    async () =>
      (await safety()).createDeleteSafetyInspection(storage.loadProject(), inspectionType as BillTypeCode, id),
    t('删除成功'),
    t('删除失败！'),
  );

const submitDraft = async (id: Id, type: BillTypeCode) => {
  const { projectId, check } = presentPlace();
  const { editSubmitSafetyInspection, getSafetyInspectionDetail } = await safety();
  const { inspectionInfo: bill } = requireData(await getSafetyInspectionDetail(projectId, id, type));
  // An earlier attempt may have succeeded although its reply was lost.
  if (bill.qcState !== QC_STATE_STAGED) return undefined;
  check();
  return editSubmitSafetyInspection(projectId, id, type, bill, `safety-${id}-${bill.updateTime}`);
};

export const submitData = (_view: unknown, id: Id, inspectionType: string): Promise<void> =>
  act(() => submitDraft(id, inspectionType as BillTypeCode), t('提交成功'), t('提交失败'));

/** Deletes a patrol item. The address contains the names of its values in braces. */
export const deletePatrolInspection = (
  address: string,
  { navigation: _navigation, ...values }: QueryValues & { navigation?: unknown },
): Promise<void> => {
  Toast.loading('', 60);
  return act(() => rest.deleteData(address, values as QueryValues), t('删除成功'), t('删除失败！'));
};
