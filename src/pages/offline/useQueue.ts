import { useCallback, useEffect, useState } from 'react';
import { logError } from '#/core/log';
import { type TaskItem, type TaskItemState, TaskItemStates, type TaskQueue } from '#/offline/projectQueues';

/**
 * A queue of the current project, rendered again after each change. It is undefined until it has been read. `error` is
 * set if it cannot be read, which is not the same as an empty queue.
 */
export const useQueue = <Item extends TaskItem>(load: () => Promise<TaskQueue<Item>>) => {
  const [queue, setQueue] = useState<TaskQueue<Item>>();
  const [error, setError] = useState<unknown>();
  const [, redraw] = useState({});
  const reload = useCallback(async () => {
    try {
      setQueue(await load());
      setError(undefined);
    } catch (reason) {
      logError('offline queue', reason);
      setError(reason);
    }
  }, [load]);
  useEffect(() => void reload(), [reload]);
  useEffect(() => queue?.addListenerNoticeChange(() => redraw({})), [queue]);
  return { queue, error, reload };
};

export interface QueueCounts {
  totalCount: number;
  finishCount: number;
  runCount: number;
  waitingCount: number;
  failedCount: number;
}

export const countsOf = (queue?: TaskQueue): QueueCounts => {
  const count = (state: TaskItemState) => queue?.loadTaskItems(state).length ?? 0;
  const { all, finished, running, waiting, failed } = TaskItemStates;
  return {
    totalCount: count(all),
    finishCount: count(finished),
    runCount: count(running),
    waitingCount: count(waiting),
    failedCount: count(failed),
  };
};
