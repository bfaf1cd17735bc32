import type { OfflineFileDBManager, TaskFilter } from '../database/OfflineFileDBManager';
import type { TaskRow } from '../database/rows';
import { type ExtData, withoutSecrets } from '../database/secretFields';
import { fileEngine } from '../engine';
import { type FileTaskData, parseExtData } from '../tasks/OfflineFileTask';
import { opened } from './opened';

/** For web pages and lists: what opens a storage stays in the table. */
const openTask = (task: TaskRow): TaskRow => ({
  ...task,
  extData: JSON.stringify(withoutSecrets(parseExtData(task.extData))),
});

/** Servers that a task talks to. An address that is a path names its file. */
const serversOf = ({ url, endpoint, endPoint }: ExtData): unknown[] =>
  [url, endpoint, endPoint].map((address) => (String(address).startsWith('/') ? undefined : address));

/** A page that asks for a task again does not know its secrets, which go to the same server as before and to no other. */
const laidOver = (known: TaskRow, given: FileTaskData): ExtData => {
  const stored = parseExtData(known.extData);
  if (!given.extData) return stored;
  const next = parseExtData(given.extData);
  const servers = serversOf(stored);
  const isElsewhere = serversOf(next).some((server, index) => server !== undefined && server !== servers[index]);
  return isElsewhere ? next : { sealed: stored.sealed, ...next };
};

/** A task that is known, by its id or its file, changes and runs again; one that is running goes on. */
export const addTask = async (taskData: FileTaskData, runNow = false): Promise<{ data: TaskRow }> => {
  const { database, runner } = await opened();
  const known = await database.queryTask(taskData as Partial<TaskRow>);
  if (known?.state === 'running') return { data: openTask(known) };
  const data = known ? { ...known, ...taskData, id: known.id, extData: laidOver(known, taskData) } : taskData;
  const stored = await runner.startTask(data);
  if (runNow) runner.run();
  return { data: openTask(stored) };
};

export const queryTasks = async (filter?: TaskFilter): Promise<{ data: TaskRow[] }> => {
  const { database } = await opened();
  return { data: (await database.queryTasks(filter)).map(openTask) };
};

export const deleteTasks = async (
  filter: Parameters<OfflineFileDBManager['deleteTasks']>[0] = {},
): Promise<{ data: never[] }> => {
  const { database, runner } = await opened();
  await database.deleteTasks(filter);
  await runner.dropDeleted();
  return { data: [] };
};

export const taskSummary = async ({ moduleCode }: { moduleCode?: string } = {}) => {
  const { database } = await opened();
  return { data: await database.taskSummary(moduleCode) };
};

const moveAll = (operation: 'startAllTask' | 'stopAllTask') => async (moduleCode?: string) => {
  const { runner } = await opened();
  await runner[operation](moduleCode);
  runner.run();
  return { data: { moduleCode } };
};

export const startAllTask = moveAll('startAllTask');
export const stopAllTask = moveAll('stopAllTask');

export const isRunning = (): boolean => fileEngine().runner.isRunning();
