import { DOCTYPE_DRAWING, DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { ProjectInfoDownloader } from '#/services/session/projectInfoDownloader';
import { userFolder } from '../dataFolders';
import { downloadList } from '../fixedPoints';
import { keepFloorMappings, OfflineProjectDataStore, packageQueue, storeLatestFiles } from '../models';
import {
  isNotDownloaded,
  loadTaskDataQuene,
  type TaskItem,
  type TaskItemState,
  TaskItemStates,
  type TaskQueue,
} from '../projectQueues';
import { loadBasicDataQuene } from '../projectQueues/lists/basicData';
import { isRefused, serverRequests } from '../projectQueues/serverRequests';
import { storingRepliesIn } from '../projectQueues/storingReplies';
import { isBasicDataCleared, presentProject, setBasicDataCleared, setProjectCached } from '../projectState';
import { type Browsing, readsForBills } from './basicReads';

const { all, taskPending, stoped, finished, failed, isEqual } = TaskItemStates;

const fileLists = [
  { name: '模型', baseUrl: docTypeToBaseUrl(DOCTYPE_MODEL) },
  { name: '图纸', baseUrl: docTypeToBaseUrl(DOCTYPE_DRAWING) },
];

/** Runs all items in these states, and returns the names of those that failed. */
const runAll = async <Item extends TaskItem>(queue: TaskQueue<Item>, ...states: TaskItemState[]): Promise<string[]> => {
  for (const state of states)
    await new Promise<void>((done) => void queue.startAllTask(state, (_ok, end) => end && done()));
  return queue.taskItems
    .filter(({ taskItemState }) => !isEqual(taskItemState, finished))
    .map(({ taskName }) => t(taskName));
};

/** Downloads the bills that wait for the user and are not here yet. The user has not opened any of them. */
const downloadTodos = async (): Promise<void> => {
  const queue = await loadTaskDataQuene(false, true);
  for (const todo of queue.taskItems.filter(isNotDownloaded)) todo.isUnopened = true;
  await runAll(queue, taskPending, stoped, failed);
  const missing = queue.taskItems.filter(isNotDownloaded);
  if (missing.length) throw new Error(missing.map(({ taskName }) => taskName).join());
};

/**
 * Downloads everything that the pages of a project need, and the user's to-dos. All of it belongs to the project at the
 * start, wherever the user goes meanwhile. Returns the names of what has failed. An earlier copy of that can still be
 * used.
 */
export const cacheProject = async (browsing: Browsing): Promise<string[]> => {
  const store = new OfflineProjectDataStore();
  const { projectId } = store;
  const place = presentProject();
  const { isOwner } = serverRequests();
  setBasicDataCleared(false);
  const lists = storage.isEnterprisePortal() ? [] : fileLists;
  const packages = packageQueue();
  const bring = storingRepliesIn(userFolder());
  const missing: string[] = [];
  const attempt = async (name: string, work: () => Promise<unknown>) => {
    try {
      await work();
    } catch (error) {
      logError('data for work without a network', error);
      // Skip data that the user has no right to read.
      if (!isRefused(error)) missing.push(t(name));
    }
  };
  const [queue] = await Promise.all([
    loadBasicDataQuene(readsForBills(projectId, browsing)),
    attempt('我的待办数据', downloadTodos),
  ]);
  if (browsing.fixedPoints) await attempt('定点巡视', () => downloadList(projectId));
  missing.push(...(await runAll(queue, all)));
  for (const { name, baseUrl } of lists) await attempt(name, () => storeLatestFiles(baseUrl, store));
  // With these, a bill on a model element finds its floor. Without them, the user selects it.
  await keepFloorMappings(projectId, bring).catch((error) => logError('floors of the models', error));
  // The projects from which the user can choose offline. An earlier list can still be used.
  await new ProjectInfoDownloader().downloadProjectInfo().catch((error) => logError('projects', error));
  // Interrupted downloads of models and drawings continue. Those that the user has stopped do not.
  packages.runTask();
  // The user may have cleared the project meanwhile, or left the device to another one.
  if (!missing.length && isOwner() && !isBasicDataCleared(place)) setProjectCached(true, place);
  return missing;
};
