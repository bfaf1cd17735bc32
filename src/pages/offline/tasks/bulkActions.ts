import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { unheardNote } from '#/offline/forms/unheardNote';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import {
  type FormTask,
  isAwaited,
  isSent,
  type TaskItem,
  type TaskItemState,
  type TaskQueue,
  type TodoTask,
  tellDownloads,
} from '#/offline/projectQueues';
import { worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

/** What the menu of a tab does with all that the tab shows. */
export interface BulkAction {
  title: string;
  /** What the user has come for: it also stands under his thumb. */
  isMain?: true;
  /** Asked first. */
  question?: string;
  /** Also while the project works offline. */
  offline?: boolean;
  run: (queue: TaskQueue, shown: TaskItem[]) => unknown;
  /** The page asks for its queue again, which brings back what the project needs. */
  reloads?: boolean;
}

/** Starts all items in the states. */
export const starting =
  (...states: TaskItemState[]): BulkAction['run'] =>
  (queue) => {
    const tell = tellDownloads(queue);
    return Promise.all(states.map((state) => queue.startAllTask(state, tell)));
  };

/** What another tab shows stays, and so does a to-do whose form waits to be sent. */
export const clearing: BulkAction['run'] = (queue, shown) => {
  const items = shown.filter((item) => !isAwaited(item as TodoTask));
  return items.length && queue.deleteTask(...items);
};

/** What goes for good when items are deleted: forms of which the server has nothing. */
export const lossOf = (queue: TaskQueue, items: readonly TaskItem[]): string | null => {
  const forms = queue.type === 'formDataTask' ? (queue.goingWith(items) as FormTask[]) : [];
  const lost = forms.filter((form) => !isSent(form) && form.body);
  const [one, ...others] = lost;
  if (!one) return null;
  const warning = t('{{count}}条单据未同步，删除后将无法恢复！', { count: lost.length });
  const loss = [warning, unheardNote(lost)].filter(Boolean).join('\n');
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
  if (action.question) OfflineModeSwitch.confirmAction(t(action.question), () => void run(), lossOf(queue, shown));
  else void run();
};
