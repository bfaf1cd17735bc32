import type { Id } from '#/core/ids';
import { type BillKind, dataTypes } from './BillStore';
import { type billsHere, cancelJob, clearBills, isDone } from './billJobs';

/** Takes all bills off the device, and gives up what is on its way; those stay that are needed for a form. */
export const clearAllBills = async (
  bills: ReturnType<typeof billsHere>,
  isNeeded: (dataType: string, id: Id) => boolean,
): Promise<void> => {
  const { queue } = bills;
  for (const job of (await queue.load()).taskItems.filter((one) => !isDone(one))) await cancelJob(job, queue);
  for (const kind of Object.keys(dataTypes) as BillKind[])
    await clearBills(kind, (id) => isNeeded(dataTypes[kind], id), bills);
};
