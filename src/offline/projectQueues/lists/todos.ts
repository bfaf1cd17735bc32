import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { inOrder } from '#/platform/inOrder';
import { reachesServer } from '#/transport/network/connection';
import { isUndecided } from '#/transport/RequestError';
import { getData } from '#/transport/restPlaceholders';
import { Toast } from '#/widgets/overlay/Toast';
import type { TodoRecord, TodoTask } from '../items/todoTask';
import { serverRequests } from '../serverRequests';
import { TaskItemStates } from '../states';
import { newItem } from '../TaskItem';
import { TaskManager } from '../TaskManager';
import type { TaskQueue } from '../TaskQueue';
import { hasUnsentForm } from '../todoStates';

const toTask = (todo: TodoRecord, projectId: Id): TodoTask => {
  const { id, moduleCode, formId, title, updateTime = 0 } = todo;
  return newItem<TodoTask>({
    ...todo,
    // The server's `state` is that of the record, which is different from the states here.
    state: undefined,
    id: String(id),
    taskId: id,
    projectId,
    dataKey: `taskTask_${moduleCode}_${formId}`,
    taskName: `${title || t('任务{{id}}模块：{{moduleCode}}', { id: String(id), moduleCode: moduleCode ?? '' })}-${formId}`,
    taskItemState: TaskItemStates.taskPending,
    updateTime,
    ctime: updateTime,
    mtime: updateTime,
  });
};

const hasChanged = (before: TodoTask, now: TodoTask) =>
  (now.updateTime && now.updateTime !== before.updateTime) ||
  (now.qcState && JSON.stringify(now.qcState) !== JSON.stringify(before.qcState));

/** Returns a request for the to-dos of the current user and project. It may be sent later, but only for this user. */
const requestOfTodos = () => {
  const path = '/statistic/offline/app/queryCurrentOffLines/{projectId}?version={offlineVersion}&isSGDW={isSGDW}';
  const projectId = storage.loadProject();
  const values = { projectId, offlineVersion: storage.offlineVersion, isSGDW: storage.isSGDW() };
  const { ask } = serverRequests();
  return async (): Promise<TodoTask[]> => {
    const { data } = await ask((options) => getData<TodoRecord[]>(path, values, options));
    if (!Array.isArray(data)) throw new Error(t('服务器没有返回数据'));
    return data.reverse().map((todo) => toTask(todo, projectId));
  };
};

/**
 * Updates the queue to match the server's list. To-dos whose form still has to be sent stay in any case. Returns how
 * many have to be downloaded again.
 */
const update = async (queue: TaskQueue<TodoTask>, request: () => Promise<TodoTask[]>): Promise<number> => {
  const listed = await request();
  const keys = new Set(listed.map(({ dataKey }) => dataKey));
  const fresh: TodoTask[] = [];
  const outdated: TodoTask[] = queue.taskItems.filter((todo) => !keys.has(todo.dataKey) && !hasUnsentForm(todo));
  for (const todo of listed) {
    const before = queue.findTaskByDataKey(todo.dataKey);
    if (before && !hasChanged(before, todo)) continue;
    if (before && before.id !== todo.id) outdated.push(before);
    fresh.push({ ...todo, isDataUpdate: Boolean(before) });
  }
  if (fresh.length) await queue.addTask(...fresh);
  if (outdated.length) await queue.deleteTask(...outdated);
  return fresh.filter(({ isDataUpdate }) => isDataUpdate).length;
};

/** If two updates ran at the same time, the later one would replace items that are being downloaded. */
const turns = inOrder();

/**
 * The to-dos for offline work. If the project is online and the server can be reached, they are updated first. Unless
 * the caller `downloads` them now, the user is told how many have changed.
 */
export const loadTaskDataQuene = async (offline = true, downloads = false): Promise<TaskQueue<TodoTask>> => {
  const request = requestOfTodos();
  const queue = await TaskManager.taskDataTaskQueue();
  const count = !offline && reachesServer() ? await turns('todos', () => update(queue, request)) : 0;
  if (count && !downloads && queue.isPresent) Toast.aside(t('有{{count}}条待办数据变更，需要您重新下载', { count }), 3);
  return queue;
};

/** The same for pages. If the server does not answer, they show the to-dos on the device. */
export const loadTodosForPage = async (): Promise<TaskQueue<TodoTask>> => {
  try {
    return await loadTaskDataQuene(false);
  } catch (error) {
    if (!isUndecided(error)) throw error;
    return TaskManager.taskDataTaskQueue();
  }
};
