/*
 * Shows one offline queue, cut down to the items that have a copy. The queue arrives as the single
 * record of useRecords, and until it is there the page shows a pending view with a retry. The list
 * and the clearing action both take their items from the same filter, so clearing is handed what
 * the list would show. After clearing, the list is told through its ref to fetch again.
 */
import { useRef } from 'react';
import { t } from '#/core/i18n';
import { hasCopy, type TaskItem, TaskManager, type TaskQueue, type TodoTask } from '#/offline/projectQueues';
import { worksOffline } from '#/transport/network/connection';
import { PendingView } from '#/transport/network/PendingView';
import { BarItems } from '#/widgets/header/BarItems';
import { useRecords } from '#/widgets/lists/useRecords';
import { OfflinePage, type OfflinePageProps } from '../OfflinePage';
import { clearing, runBulkAction } from '../tasks/bulkActions';
import { type TaskListHandle, TaskListView } from '../tasks/TaskListView';

/**
 * The single queue is wrapped in an array because useRecords works on a list of records, here
 * keyed by owner.
 */
const load = async () => [(await TaskManager.taskDataTaskQueue()) as unknown as TaskQueue];
const downloaded = (queue: TaskQueue): TaskItem[] => queue.taskItems.filter((todo) => hasCopy(todo as TodoTask));
const config = { viewType: 'MyOfflineTaskListCellView' };

/** The to-dos that the user can answer without a network. */
export function MyOfflineTaskPage(page: OfflinePageProps) {
  const { records, error, retry } = useRecords({ load, query: null, keyOf: ({ owner }) => owner });
  const [queue] = records;
  const list = useRef<TaskListHandle>(null);
  const clear = () => {
    // The button can be pressed before the queue has been read, and then nothing happens.
    if (!queue) return;
    // The items are filtered at the press, not at the last render. The list may be gone when the
    // action ends, hence the optional call.
    runBulkAction({ title: '清除', run: clearing }, queue, downloaded(queue), () => list.current?.fetchData());
  };
  const content = () => {
    if (!queue) return <PendingView error={error} onRetry={retry} />;
    const entry = { taskQuene: queue, loadData: () => downloaded(queue), config };
    return <TaskListView ref={list} menuItem={entry} navigation={page.navigation} />;
  };
  return (
    <OfflinePage
      {...page}
      title={t('待办任务')}
      right={!worksOffline() && <BarItems.RightBarItem text={t('清除')} onPress={clear} />}
    >
      {content()}
    </OfflinePage>
  );
}
