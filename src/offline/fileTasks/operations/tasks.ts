import type { OfflineFileDBManager, TaskFilter } from '../database/OfflineFileDBManager';
import type { TaskRow } from '../database/rows';
import { type ExtData, withoutSecrets } from '../database/secretFields';
import { fileEngine } from '../engine';
import { type FileTaskData, parseExtData } from '../tasks/OfflineFileTask';
import { openEngine } from './openEngine';

/** For web pages and lists. The credentials of a storage stay in the table. */
const openTask = (task: TaskRow): TaskRow => ({
  ...task,
  extData: JSON.stringify(withoutSecrets(parseExtData(task.extData))),
});

/** The servers that a task uses. An address that is only a path belongs to a file. */
const serversOf = ({ url, endpoint, endPoint }: ExtData): unknown[] =>
  [url, endpoint, endPoint].map((address) => (String(address).startsWith('/') ? undefined : address));

/**
 * A page that adds a task again does not know its secrets. They are kept for the same server, and never passed to
 * another one.
 */
const mergedOptions = (known: TaskRow, given: FileTaskData): ExtData => {
  const stored = parseExtData(known.extData);
  if (!given.extData) return stored;
  const next = parseExtData(given.extData);
  const servers = serversOf(stored);
  const isElsewhere = serversOf(next).some((server, index) => server !== undefined && server !== servers[index]);
  return isElsewhere ? next : { sealed: stored.sealed, ...next };
};

/** A task that is already known by its id or file is changed and runs again. If it is running, it just continues. */
export const addTask = async (taskData: FileTaskData, runNow = false): Promise<{ data: TaskRow }> => {
  const { database, runner } = await openEngine();
  const known = await database.queryTask(taskData as Partial<TaskRow>);
  if (known?.state === 'running') return { data: openTask(known) };
  const data = known ? { ...known, ...taskData, id: known.id, extData: mergedOptions(known, taskData) } : taskData;
  const stored = await runner.startTask(data);
  if (runNow) runner.run();
  return { data: openTask(stored) };
};

export const queryTasks = async (filter?: TaskFilter): Promise<{ data: TaskRow[] }> => {
  const { database } = await openEngine();
  return { data: (await database.queryTasks(filter)).map(openTask) };
};

export const deleteTasks = async (
  filter: Parameters<OfflineFileDBManager['deleteTasks']>[0] = {},
): Promise<{ data: never[] }> => {
  const { database, runner } = await openEngine();
  await database.deleteTasks(filter);
  await runner.dropDeleted();
  return { data: [] };
};

export const taskSummary = async ({ moduleCode }: { moduleCode?: string } = {}) => {
  const { database } = await openEngine();
  return { data: await database.taskSummary(moduleCode) };
};

const moveAll = (operation: 'startAllTask' | 'stopAllTask') => async (moduleCode?: string) => {
  const { runner } = await openEngine();
  await runner[operation](moduleCode);
  runner.run();
  return { data: { moduleCode } };
};

export const startAllTask = moveAll('startAllTask');
export const stopAllTask = moveAll('stopAllTask');

export const isRunning = (): boolean => fileEngine().runner.isRunning();
