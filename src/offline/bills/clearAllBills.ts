import type { Id } from '#/core/ids';
import { type BillKind, dataTypes } from './BillStore';
import { cancelJobs, clearBills } from './billJobs';

/** Takes all bills off the device, and gives up what is on its way; those stay that are needed for a form. */
export const clearAllBills = async (isNeeded: (dataType: string, id: Id) => boolean): Promise<void> => {
  await cancelJobs();
  for (const kind of Object.keys(dataTypes) as BillKind[])
    await clearBills(kind, (id) => isNeeded(dataTypes[kind], id));
};
