import { t } from '#/core/i18n';
import { publish } from '#/platform/events';
import { type TaskItemState, TaskItemStates, TaskManager } from '../tasks';

/** Sends the forms that are in a state, and says at the end whether the server has taken all of them. */
export const sendForms = async (state: TaskItemState): Promise<void> => {
  const queue = await TaskManager.formDataTaskQueue();
  await queue.startAllTask(state, (ok, message) => {
    if (!ok || !message) return;
    const count = queue.loadTaskItems(TaskItemStates.syncFailed).length;
    const text = count
      ? t('您有{{count}}条离线单据同步失败，请进入【离线数据】模块处理', { count })
      : t('离线单据同步完成');
    publish('AppEventUpdate', text);
  });
};
