/*
 * Connects a download queue to a row of the settings page. `useQueue` loads the queue, its counts
 * feed both the text and the progress button, and `reload` is handed to the row's navigation
 * events so that a return to the page refreshes it. The exported rows differ in their loader
 * alone.
 */
import type { ReactNode } from 'react';
import { formatUnixtimestamp } from '#/core/constants';
import { t } from '#/core/i18n';
import { OfflineModeSwitch } from '#/offline/modeSwitch';
import {
  loadBasicDataQuene,
  loadTodosForPage,
  reportDownloads,
  type TaskItem,
  TaskItemStates,
  type TaskQueue,
} from '#/offline/projectQueues';
import { SettingRow, type SettingViewProps, useSettingEntry } from '#/shell/settingRows';
import { worksOffline } from '#/transport/network/connection';
import { countsOf, useQueue } from '../useQueue';
import { TaskStateActionView } from './TaskStateActionView';

/** Renders nothing, and calls `hear` when the user returns to the page of the row. */
type NavigationEvents = (onEvent: (event: string) => void) => ReactNode;

export interface OfflineRowProps extends SettingViewProps {
  menuItem?: (SettingViewProps['menuItem'] & { renderNavEvent?: NavigationEvents }) | null;
}

const { finished, waiting, taskPending, stoped, failed } = TaskItemStates;

/** Stops a running queue, continues an incomplete one, or updates a complete one. */
const startOrStop = (queue: TaskQueue): void => {
  // With 10 of 10 finished, the user is asked before all are loaded again. With 6 of 10, the
  // pending, stopped and failed items are started, and the finished 6 are left alone.
  const { totalCount, finishCount } = countsOf(queue);
  const report = reportDownloads(queue);
  // A queue that still has a next task counts as running, even between two tasks, so a press stops
  // it.
  if (queue.isRunning || queue.nextTask()) void queue.stopAllTask(waiting);
  else if (totalCount === finishCount)
    OfflineModeSwitch.confirmAction(t('确定全部更新？'), () => void queue.startAllTask(finished, report));
  else for (const state of [taskPending, stoped, failed]) void queue.startAllTask(state, report);
};

/**
 * `load` is taken out of the props so that it is not passed on to `SettingRow`.
 */
function QueueRow<Item extends TaskItem>({
  load,
  ...place
}: OfflineRowProps & { load: () => Promise<TaskQueue<Item>> }) {
  const { name = '' } = useSettingEntry(place);
  const { queue, error, reload } = useQueue(load);
  const counts = countsOf(queue as TaskQueue | undefined);
  // The 0 covers an empty list, for which `Math.max` would give -Infinity. It also means that no
  // time is shown. Finish times 100 and 300 give 300.
  const latest = Math.max(0, ...(queue?.loadTaskItems(finished) ?? []).map(({ mtime }) => mtime));
  return (
    <>
      {place.menuItem?.renderNavEvent?.(reload)}
      <SettingRow
        {...place}
        title={latest ? `${name}\n${formatUnixtimestamp(latest)}` : name}
        extra={
          error && !queue ? t('加载失败') : counts.totalCount ? `${counts.finishCount} / ${counts.totalCount}` : ''
        }
        control={
          queue && counts.totalCount && !worksOffline() ? (
            <TaskStateActionView data={counts} onPress={() => startOrStop(queue as unknown as TaskQueue)} />
          ) : undefined
        }
      />
    </>
  );
}

export const OfflineBasicDataRowItemView = (props: OfflineRowProps) => (
  <QueueRow {...props} load={loadBasicDataQuene} />
);

/** Loads the to-dos from the server each time the user returns, unless the project is offline. */
export const OfflineTaskDataRowItemView = (props: OfflineRowProps) => <QueueRow {...props} load={loadTodosForPage} />;
