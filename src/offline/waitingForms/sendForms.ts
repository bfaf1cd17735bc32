import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { on, publish } from '#/platform/events';
import { isClientOffline, isOfflineModal } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import { keepTrying } from '#/transport/network/keepTrying';
import { RequestError } from '#/transport/RequestError';
import {
  type FormTask,
  isRefused,
  isSent,
  isSentAutomatically,
  isWaitingOrRunning,
  projectQueues,
  type TaskItemState,
  TaskManager,
} from '../projectQueues';
import { FORM_WAITING } from '../projectQueues/ProjectQueues';
import { formsBefore } from '../projectQueues/sendingOrder';
import { serverRequests } from '../projectQueues/serverRequests';
import { unsentProjects } from '../projectQueues/unsentProjects';
import type { Report } from '../runner';

interface Queue {
  taskItems: Pick<FormTask, 'taskItemState' | 'sendsItself'>[];
}

/**
 * Reports at the end whether the server has stored all forms. If the user has started the sending, all refusals are
 * reported, and also that some forms are sent later. If the forms are sent by themselves, only new refusals are.
 * `project` is the name of a project that is not the current one.
 */
export const reportSent = (queue: Queue, project = '', isAsked = true): Report => {
  const { isOwner } = serverRequests();
  const known = isAsked ? [] : queue.taskItems.filter(isRefused);
  return (ok, message) => {
    if (!ok || !message || !isOwner()) return;
    const count = queue.taskItems.filter((form) => isRefused(form) && !known.includes(form)).length;
    // A form that was interrupted by the end of the login, or got no reply, is not sent.
    if (queue.taskItems.every(isSent)) publish('AppEventUpdate', `${project}${t('离线单据同步完成')}`);
    if (!count && isAsked && queue.taskItems.some(isSentAutomatically))
      publish('AppEventUpdate', t('已存入待同步单据，有网络后自动提交'));
    if (!count) return;
    const text = project
      ? t('您在{{project}}有{{count}}条离线单据同步失败，请进入该项目的【离线数据】模块处理', { project, count })
      : t('您有{{count}}条离线单据同步失败，请进入【离线数据】模块处理', { count });
    publish('AppEventUpdate', text);
  };
};

/** Sends the forms in this state. */
export const sendForms = async (state: TaskItemState): Promise<void> => {
  const queue = await TaskManager.formDataTaskQueue();
  await queue.startAllTask(state, reportSent(queue));
};

/**
 * Sends one form while the user waits. Resolves to whether the server has stored it. If not, it goes on waiting.
 * Rejects if it is refused.
 */
export const sendNow = async (id: string): Promise<boolean> => {
  const { formDataTask } = projectQueues();
  const form = formDataTask.findTask(id);
  if (!form) return true;
  // Earlier forms about the same record are sent first. The user need not wait for any others.
  const ahead = formsBefore(form, formDataTask.taskItems).filter((one) => !isRefused(one));
  for (const one of ahead) await formDataTask.startTask(one, undefined, true);
  await new Promise<void>(
    (end) => void formDataTask.startTask(form, (_ok, message) => (message || !isWaitingOrRunning(form)) && end(), true),
  );
  if (isRefused(form)) throw new RequestError(form.errorMsg ?? t('提交失败'));
  return isSent(form);
};

/** Sends the forms that are sent by themselves, in all projects of the tenant. */
const sendAll = async (): Promise<void> => {
  if (!storage.isLogin() || !isConnected() || isClientOffline()) return;
  const { isOwner } = serverRequests();
  const present = projectQueues();
  // If the forms of one project cannot be read, those of the others are still sent.
  const note = (error: unknown) => logError('forms that wait to be sent', error);
  // This also notes the forms that earlier versions have left here.
  await present.loadForms().catch(note);
  // A queue belongs to the user who is present when it is created, so create all of them before waiting again.
  const all = unsentProjects().map(([folder, project]) => ({ queues: projectQueues(folder), project }));
  let left = 0;
  for (const { queues, project } of all) {
    if (queues === present && isOfflineModal()) continue;
    try {
      await queues.loadForms();
      if (!isOwner()) return;
      left += await queues.sendForms(reportSent(queues.formDataTask, queues === present ? '' : project, false));
    } catch (error) {
      note(error);
    }
  }
  if (left) background.later();
};

const background = keepTrying('forms that wait to be sent', sendAll);
let isWatching = false;

/** Sends such forms now, and whenever the network returns. */
export const keepSendingForms = async (): Promise<void> => {
  // There may be no reply although the device has a network.
  if (!isWatching) on(FORM_WAITING, background.later);
  isWatching = true;
  await background.begin();
};
