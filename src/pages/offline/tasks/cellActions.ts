import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import {
  type FormTask,
  hasUnsentForm,
  reportDownloads,
  type TaskItem,
  type TaskQueue,
  type TodoTask,
} from '#/offline/projectQueues';
import type { Report } from '#/offline/runner';
import { reopenForm } from '#/offline/waitingForms';
import { reportSent } from '#/offline/waitingForms/sendForms';
import { worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';
import { RowMenu } from '#/widgets/RowMenu';
import { lossWarning } from './bulkActions';
import { openTodo } from './openTodo';

const { confirmAction } = OfflineModeSwitch;

/** What a cell reports: a tap, a long press, and a tap on the state of its task. */
export type CellActionType = 'itemClick' | 'itemLongClick' | 'onMore';

type CellAction = (item: TaskItem, queue: TaskQueue) => void;

/** The actions for these reports. A report without an entry is ignored. */
export type CellActions = Partial<Record<CellActionType, CellAction>>;

const starting =
  (reportFor: (queue: TaskQueue) => Report): CellAction =>
  async (item, queue) => {
    if (!(await queue.startTask(item, reportFor(queue)))) Toast.info(t('操作失败'), 1);
  };

/** Starts the work on an item again. */
export const start = starting(reportDownloads);
const send = starting(reportSent);

/**
 * A to-do must stay until its form is sent, because it would otherwise appear unanswered. A sent form must stay while
 * unsent forms depend on its record.
 */
const mayBeDeleted = (item: TaskItem, queue: TaskQueue) =>
  !hasUnsentForm(item as TodoTask) && queue.deletedWith([item]).includes(item);

const remove: CellAction = async (item, queue) => {
  try {
    if (!mayBeDeleted(item, queue)) throw new Error(t('已经存在为同步单据，不支持重复操作，请处理后重试'));
    await queue.deleteTask(item);
    Toast.success(t('删除成功'), 1);
  } catch (error) {
    logError('deleting a task', error);
    Toast.fail((error instanceof Error && error.message) || t('删除失败'), 2);
  }
};

const asking =
  (question: string, then: CellAction): CellAction =>
  (item, queue) =>
    confirmAction(t(question), () => then(item, queue), then === remove ? lossWarning(queue, [item]) : null);

export const askToRemove = asking('确定要删除吗？', remove);

/** The default actions of lists. */
export const usualActions: CellActions = { onMore: start, itemLongClick: askToRemove };

export const retryActions: CellActions = { onMore: asking('是否重试', start) };
export const updateActions: CellActions = { onMore: asking('是否更新', start) };

const openForm: CellAction = (item) => reopenForm(item as FormTask);

const chooseForTodo: CellAction = (item, queue) => {
  const choices: Record<string, CellAction> = { [t('更新')]: start, [t('删除')]: remove };
  const rows = Object.keys(choices).map((title) => ({ key: title, title }));
  RowMenu.sheet(rows, (title) => choices[title]?.(item, queue));
};

export const todoActions = {
  waiting: { onMore: start, itemClick: (item) => openTodo(item as TodoTask, null) },
  done: { itemLongClick: chooseForTodo },
  failed: { ...retryActions, itemLongClick: asking('是否删除', remove) },
} satisfies Record<string, CellActions>;

/** Actions that need the server. In offline mode, the `offline` ones replace them. */
export const online =
  (actions: CellActions, offline: CellActions = {}) =>
  (): CellActions =>
    worksOffline() ? offline : actions;

const ofForm = { itemClick: openForm, itemLongClick: askToRemove };
/** Actions for forms that have not reached the server. */
export const formActions = {
  waiting: online({ ...ofForm, onMore: send }, ofForm),
  failed: online({ ...ofForm, onMore: asking('是否重试', send) }, ofForm),
};
