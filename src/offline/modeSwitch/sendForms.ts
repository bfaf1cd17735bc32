import { t } from '#/core/i18n';
import { publish } from '#/platform/events';
import { type TaskItemState, TaskItemStates, TaskManager } from '../tasks';
import { serverRequests } from '../tasks/serverRequests';

const { formPending, syncFailed } = TaskItemStates;

/** Sends the forms that are in a state, and says at the end whether the server has taken all of them. */
export const sendForms = async (state: TaskItemState): Promise<void> => {
  const queue = await TaskManager.formDataTaskQueue();
  const { isOwner } = serverRequests();
  await queue.startAllTask(state, (ok, message) => {
    if (!ok || !message || !isOwner()) return;
    const [count, waiting] = [syncFailed, formPending].map((one) => queue.loadTaskItems(one).length);
    if (count) {
      publish('AppEventUpdate', t('您有{{count}}条离线单据同步失败，请进入【离线数据】模块处理', { count }));
      // What broke off because its user went elsewhere, or his login ended, is not sent.
    } else if (!waiting) publish('AppEventUpdate', t('离线单据同步完成'));
  });
};
