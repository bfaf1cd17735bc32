import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import {
  type FormTask,
  hasUnsentForm,
  isSent,
  reportDownloads,
  type TaskItem,
  type TaskItemState,
  type TaskQueue,
  type TodoTask,
} from '#/offline/projectQueues';
import { unansweredNote } from '#/offline/waitingForms/unansweredNote';
import { worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

/** An action in the menu of a tab. It applies to all items that the tab shows. */
export interface BulkAction {
  title: string;
  /** The main action of the tab, which also has a button at the bottom. */
  isMain?: true;
  /** Asked before the action runs. */
  question?: string;
  /** Available in offline mode, too. */
  offline?: boolean;
  run: (queue: TaskQueue, shown: TaskItem[]) => unknown;
  /** Loads the queue again afterwards, which restores the items that the project needs. */
  reloads?: boolean;
}

/** Starts all items in the given states. */
export const starting =
  (...states: TaskItemState[]): BulkAction['run'] =>
  (queue) => {
    const report = reportDownloads(queue);
    return Promise.all(states.map((state) => queue.startAllTask(state, report)));
  };

/** Deletes the items of the tab, except to-dos whose form has not been sent yet. */
export const clearing: BulkAction['run'] = (queue, shown) => {
  const items = shown.filter((item) => !hasUnsentForm(item as TodoTask));
  return items.length && queue.deleteTask(...items);
};

/** A warning if deleting the items would lose forms that the server does not have. */
export const lossWarning = (queue: TaskQueue, items: readonly TaskItem[]): string | null => {
  const forms = queue.type === 'formDataTask' ? (queue.deletedWith(items) as FormTask[]) : [];
  const lost = forms.filter((form) => !isSent(form) && form.body);
  const [one, ...others] = lost;
  if (!one) return null;
  const warning = t('{{count}}条单据未同步，删除后将无法恢复！', { count: lost.length });
  const loss = [warning, unansweredNote(lost)].filter(Boolean).join('\n');
  return others.length ? loss : `“${one.content || one.title || one.taskName}”\n${loss}`;
};

export const isOffered = ({ offline }: BulkAction): boolean => offline || !worksOffline();

export const runBulkAction = (action: BulkAction, queue: TaskQueue, shown: TaskItem[], reload: () => void): void => {
  const run = async () => {
    try {
      await action.run(queue, shown);
    } catch (error) {
      logError(action.title, error);
      Toast.fail((error instanceof Error && error.message) || t('操作失败'));
    }
    if (action.reloads) reload();
  };
  if (action.question) OfflineModeSwitch.confirmAction(t(action.question), () => void run(), lossWarning(queue, shown));
  else void run();
};
