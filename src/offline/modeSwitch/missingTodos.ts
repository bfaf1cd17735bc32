import { t } from '#/core/i18n';
import { Toast } from '#/widgets/overlay/Toast';
import { isNotDownloaded, TaskManager, type TodoTask } from '../projectQueues';

/** The to-dos that could not be opened without a network, according to the data on the device. */
export const missingTodos = async (): Promise<TodoTask[]> =>
  (await TaskManager.taskDataTaskQueue()).taskItems.filter(isNotDownloaded);

/** Downloads to-dos while the user waits. Resolves to false, after informing the user, if some are still missing. */
export const downloadTodos = async (todos: TodoTask[]): Promise<boolean> => {
  const queue = await TaskManager.taskDataTaskQueue();
  let ended = 0;
  const showProgress = () => Toast.loading(t('待办下载中 {{ended}}/{{count}}', { ended, count: todos.length }), 0);
  showProgress();
  for (const todo of todos) void queue.startTask(todo);
  await queue.run((_ok, end) => {
    if (end) return;
    ended += 1;
    showProgress();
  });
  Toast.hide();
  // The server may have changed or closed some of them since.
  const count = todos.filter(({ id }) => queue.taskItems.some((one) => one.id === id && isNotDownloaded(one))).length;
  if (count) Toast.fail(t('{{count}}条待办下载失败，请重试', { count }));
  return !count;
};
