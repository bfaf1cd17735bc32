import { serverRequests } from '../../projectQueues/serverRequests';
import { TaskItemStates } from '../../projectQueues/states';
import { newItem } from '../../projectQueues/TaskItem';
import type { BillJob } from './BillJob';
import { currentDownloads, startJob } from './billJobs';
import { countBills } from './billSources';

type Given = Omit<BillJob, 'progress' | 'total' | keyof ReturnType<typeof newItem>>;

/** Starts to download the bills that match a condition, and returns their number. If there are none, nothing starts. */
export const beginJob = async (given: Given, time = Date.now()): Promise<number> => {
  const { ask } = serverRequests();
  const { queue } = currentDownloads();
  const count = await countBills(ask, given.type, given.projectId, given);
  if (!count) return 0;
  const id = String(time);
  const state = { taskItemState: TaskItemStates.taskPending, progress: 0, total: count };
  await startJob(newItem<BillJob>({ ...given, ...state, id, dataKey: id, taskName: given.title, ctime: time }), queue);
  return count;
};
