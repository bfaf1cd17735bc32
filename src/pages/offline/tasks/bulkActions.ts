import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import {
  isAwaited,
  type TaskItem,
  type TaskItemState,
  type TaskQueue,
  type TodoTask,
  tellDownloads,
} from '#/offline/projectQueues';
import { worksOffline } from '#/services/network/connection';
import { ActionModal } from '#/widgets/dialogs/ActionModal';
import { Toast } from '#/widgets/overlay/Toast';

/** What the menu of a tab does with all that the tab shows. */
export interface BulkAction {
  title: string;
  /** What the user has come for: it also stands under his thumb. */
  isMain?: true;
  /** Asked first. */
  question?: string;
  /** What is gone for good then, with its `{{count}}`. */
  loss?: string;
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
  if (action.question && action.loss) {
    ActionModal.alertConfirm(t(action.question), t(action.loss, { count: shown.length }), undefined, {
      text: t('删除'),
      onPress: () => void run(),
    });
  } else if (action.question) OfflineModeSwitch.confirmAction(t(action.question), () => void run());
  else void run();
};
