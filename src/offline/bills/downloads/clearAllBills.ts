import type { Id } from '#/core/ids';
import { type BillKind, dataTypes } from './BillStore';
import { cancelJob, clearBills, type currentDownloads, isDone } from './billJobs';

/** Removes all bills from the device and cancels running downloads. Bills that a form needs stay. */
export const clearAllBills = async (
  bills: ReturnType<typeof currentDownloads>,
  isNeeded: (dataType: string, id: Id) => boolean,
): Promise<void> => {
  const { queue } = bills;
  for (const job of (await queue.load()).taskItems.filter((one) => !isDone(one))) await cancelJob(job, queue);
  for (const kind of Object.keys(dataTypes) as BillKind[])
    await clearBills(kind, (id) => isNeeded(dataTypes[kind], id), bills);
};
