import type { Id } from '#/core/ids';
import type { BillInfo } from '#/services/bills';
import { worksOffline } from '#/transport/network/connection';
import { BillStore, kindOf } from './BillStore';
import { shownBills } from './shownBills';

/** Else the device only knows what lists have shown, and cannot say how many there are, or that there are none. */
export const wereTakenAlong = async (dataType: string): Promise<boolean> => {
  const kind = kindOf(dataType);
  return worksOffline() || (kind !== undefined && (await new BillStore().count(kind)) > 0);
};

/** The records of a kind that the device has. Who loses the network where nothing was taken along keeps what lists have shown. */
export const knownBills = async <Bill extends { id: Id } = BillInfo>(dataType: string): Promise<Bill[]> => {
  if (!(await wereTakenAlong(dataType))) return shownBills.all<Bill>(dataType);
  const kind = kindOf(dataType);
  return kind ? new BillStore().list<Bill>(kind) : [];
};
