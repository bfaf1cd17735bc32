import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { on, publish } from '#/platform/events';
import { openForms } from '#/platform/interruptedForm';
import { onChange } from '#/platform/network';
import { OfflineStateUtil } from '#/services/network';
import { isConnected } from '#/services/network/connectivity';
import { isOfflineModal } from '../mode';
import type { Report } from '../runner';
import { isSent, type TaskItemState, TaskItemStates, TaskManager, type TaskQueue } from '../tasks';
import { serverRequests } from '../tasks/serverRequests';

const { formPending, syncFailed } = TaskItemStates;

/** Says at the end whether the server has taken all forms. */
export const tellSent = (queue: Pick<TaskQueue, 'loadTaskItems'>): Report => {
  const { isOwner } = serverRequests();
  return (ok, message) => {
    if (!ok || !message || !isOwner()) return;
    const [count, waiting] = [syncFailed, formPending].map((one) => queue.loadTaskItems(one).length);
    if (count) {
      publish('AppEventUpdate', t('您有{{count}}条离线单据同步失败，请进入【离线数据】模块处理', { count }));
      // What broke off because its user went elsewhere, or his login ended, is not sent.
    } else if (!waiting) publish('AppEventUpdate', t('离线单据同步完成'));
  };
};

/** Sends the forms that are in a state. */
export const sendForms = async (state: TaskItemState): Promise<void> => {
  const queue = await TaskManager.formDataTaskQueue();
  await queue.startAllTask(state, tellSent(queue));
};

const LOOK_AGAIN = 30_000;
let nextLook: ReturnType<typeof setTimeout> | undefined;

/** Sends the forms whose user wanted them sent at once, when there was no network. */
const sendDelayed = async (): Promise<void> => {
  if (!storage.isLogin() || !isConnected() || !OfflineStateUtil.isOnLine() || isOfflineModal()) return;
  const queue = await TaskManager.formDataTaskQueue();
  const report = tellSent(queue);
  const delayed = queue.taskItems.filter((form) => form.sendsItself && !isSent(form));
  // What its user has opened again he may be correcting: his page sends it, or leaves it for later.
  const isOpen = await openForms();
  clearTimeout(nextLook);
  if (delayed.some(({ id }) => isOpen(id))) nextLook = setTimeout(sendInBackground, LOOK_AGAIN);
  const ready = delayed.filter(({ id }) => !isOpen(id));
  await Promise.all(ready.map((form) => queue.startTask(form, report)));
};

let isWatching = false;

const sendInBackground = () => void sendDelayed().catch((error) => logError('delayed forms', error));

/** Sends such forms now, and whenever the network comes back. */
export const keepSendingForms = async (): Promise<void> => {
  if (!isWatching) {
    isWatching = true;
    onChange(({ isConnected: isThere, isInternetReachable }) => isThere && isInternetReachable && sendInBackground());
    on('mainRefresh', sendInBackground);
  }
  await sendDelayed();
};
