import { DOCTYPE_DRAWING, DOCTYPE_MODEL, docTypeToBaseUrl } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { ProjectInfoDownloader } from '#/services/session/projectInfoDownloader';
import { downloadList } from '../fixedPoints';
import { presentProject, setProjectCached } from '../mode';
import { keepFloorMappings, OfflineProjectDataStore, packageQueue, storeLatestFiles } from '../models';
import {
  isMissing,
  loadTaskDataQuene,
  type TaskItem,
  type TaskItemState,
  TaskItemStates,
  type TaskQueue,
} from '../projectQueues';
import { bringingTo } from '../projectQueues/bringing';
import { loadBasicDataQuene } from '../projectQueues/lists/basicData';
import { isRefused } from '../projectQueues/serverRequests';
import { type Browsing, readsForBills } from './basicReads';

const { all, taskPending, stoped, finished, failed, isEqual } = TaskItemStates;

const fileLists = [
  { name: '模型', baseUrl: docTypeToBaseUrl(DOCTYPE_MODEL) },
  { name: '图纸', baseUrl: docTypeToBaseUrl(DOCTYPE_DRAWING) },
];

/** Does the work of all items in the states, and answers the names of those that did not come. */
const runAll = async <Item extends TaskItem>(queue: TaskQueue<Item>, ...states: TaskItemState[]): Promise<string[]> => {
  for (const state of states)
    await new Promise<void>((done) => void queue.startAllTask(state, (_ok, end) => end && done()));
  return queue.taskItems
    .filter(({ taskItemState }) => !isEqual(taskItemState, finished))
    .map(({ taskName }) => taskName);
};

/** The bills that wait for the user, as far as they are not here yet. He has not asked for any of them. */
const bringTodos = async (): Promise<void> => {
  const queue = await loadTaskDataQuene(false);
  const todos = queue.taskItems.filter(isMissing);
  for (const todo of todos) todo.isUnopened = true;
  await runAll(queue, taskPending, stoped, failed);
  for (const todo of todos) todo.isUnopened = undefined;
  const missing = queue.taskItems.filter(isMissing);
  if (missing.length) throw new Error(missing.map(({ taskName }) => taskName).join());
};

/**
 * Brings everything anew that the pages of a project ask for, with the user's to-dos; all of it belongs to the project in
 * which that began, wherever he goes meanwhile. Answers the names of what did not come; where there was something before,
 * that still serves.
 */
export const cacheProject = async (browsing: Browsing): Promise<string[]> => {
  const store = new OfflineProjectDataStore();
  const { projectId } = store;
  const place = presentProject();
  const lists = storage.isEnterprisePortal() ? [] : fileLists;
  const packages = packageQueue();
  const queue = await loadBasicDataQuene(readsForBills(projectId, browsing));
  const bring = bringingTo(queue.owner);
  const missing: string[] = [];
  const attempt = async (name: string, work: () => Promise<unknown>) => {
    try {
      await work();
    } catch (error) {
      logError('data for work without a network', error);
      // What is none of the user's business he will not miss.
      if (!isRefused(error)) missing.push(t(name));
    }
  };
  await attempt('我的待办数据', bringTodos);
  if (browsing.fixedPoints) await attempt('定点巡视', () => downloadList(projectId));
  missing.push(...(await runAll(queue, all)));
  for (const { name, baseUrl } of lists) await attempt(name, () => storeLatestFiles(baseUrl, store));
  // A bill on an element finds its floor by them; without them its user chooses it.
  await keepFloorMappings(projectId, bring).catch((error) => logError('floors of the models', error));
  // The projects from which the user chooses without a network. Those of an earlier time still serve.
  await new ProjectInfoDownloader().downloadProjectInfo().catch((error) => logError('projects', error));
  // Models and drawings that were broken off go on; those that the user has stopped rest.
  packages.runTask();
  if (!missing.length) setProjectCached(true, place);
  return missing;
};
