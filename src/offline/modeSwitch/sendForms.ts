import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { on, publish } from '#/platform/events';
import { openForms } from '#/platform/storage/interruptedForm';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { waitingElsewhere } from '../forms/waitingElsewhere';
import {
  type FormTask,
  isRefused,
  isSent,
  projectQueues,
  queueTopic,
  type TaskItemState,
  TaskItemStates,
  TaskManager,
} from '../projectQueues';
import { serverRequests } from '../projectQueues/serverRequests';
import type { Report } from '../runner';

const { isEqual, formPending } = TaskItemStates;

type FormQueue = Awaited<ReturnType<typeof TaskManager.formDataTaskQueue>>;

type FormState = Pick<FormTask, 'taskItemState' | 'sendsItself'>;

/** Goes out by itself, and is not on its way at this moment. */
const waits = ({ sendsItself, taskItemState }: FormState) =>
  Boolean(sendsItself) && isEqual(taskItemState, formPending);

/**
 * Says at the end whether the server has taken all forms; `project` names another one than the present. That some go out
 * later by themselves is told to who has just sent them.
 */
export const tellSent = (queue: { taskItems: FormState[] }, project = '', isAsked = true): Report => {
  const { isOwner } = serverRequests();
  return (ok, message) => {
    if (!ok || !message || !isOwner()) return;
    const count = queue.taskItems.filter(isRefused).length;
    // What broke off because its login ended is not sent, nor what no answer came to.
    if (queue.taskItems.every(isSent)) publish('AppEventUpdate', `${project}${t('离线单据同步完成')}`);
    if (!count && isAsked && queue.taskItems.some(waits))
      publish('AppEventUpdate', t('已存入待同步单据，有网络后自动提交'));
    if (!count) return;
    const text = project
      ? t('您在{{project}}有{{count}}条离线单据同步失败，请进入该项目的【离线数据】模块处理', { project, count })
      : t('您有{{count}}条离线单据同步失败，请进入【离线数据】模块处理', { count });
    publish('AppEventUpdate', text);
  };
};

/** Sends the forms that are in a state. */
export const sendForms = async (state: TaskItemState): Promise<void> => {
  const queue = await TaskManager.formDataTaskQueue();
  await queue.startAllTask(state, tellSent(queue));
};

/** Sends the forms of one project that go out by themselves. Resolves to how many of them wait on. */
const sendReady = async (queue: FormQueue, isOpen: (id: string) => boolean, project?: string): Promise<number> => {
  const delayed = queue.taskItems.filter((form) => form.sendsItself && !isSent(form));
  // What its user has opened again he may be correcting: his page sends it, or leaves it for later.
  const ready = delayed.filter(({ id }) => !isOpen(id));
  const report = tellSent(queue, project, false);
  await Promise.all(ready.map((form) => queue.startTask(form, report)));
  return delayed.length - ready.length;
};

/** Sends the forms whose user wanted them sent at once, when there was no network; those of other projects too. */
const sendDelayed = async (): Promise<void> => {
  if (!storage.isLogin() || !reachesServer()) return;
  const { isOwner } = serverRequests();
  const present = await TaskManager.formDataTaskQueue();
  const isOpen = await openForms();
  let left = await sendReady(present, isOpen);
  for (const [folder, project] of waitingElsewhere.all()) {
    if (folder === present.owner) continue;
    const queues = projectQueues(folder);
    await queues.loadForms();
    if (!isOwner()) return;
    await sendReady(queues.formDataTask, isOpen, project);
    if (!queues.formDataTask.taskItems.some((form) => form.sendsItself && !isSent(form))) waitingElsewhere.drop(folder);
    else left += 1;
  }
  if (left) background.later();
};

const background = keepTrying('delayed forms', sendDelayed);
let isWatching = false;

/** Sends such forms now, and whenever the network comes back. */
export const keepSendingForms = async (): Promise<void> => {
  // No answer may come to what somebody sends, although the device has a network.
  if (!isWatching)
    on(queueTopic<FormTask>('formDataTask'), ({ task }) => task.taskItems.some(waits) && background.later());
  isWatching = true;
  await background.begin();
};
