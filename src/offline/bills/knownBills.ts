import type { Id } from '#/core/ids';
import type { BillInfo } from '#/services/bills';
import { worksOffline } from '#/transport/network/connection';
import { BillStore, kindOf } from './BillStore';
import { shownBills } from './shownBills';

const takenAlong = async <Bill>(dataType: string): Promise<Bill[]> => {
  const kind = kindOf(dataType);
  return kind ? new BillStore().list<Bill>(kind) : [];
};

/** The records of a kind that the device has. Who loses the network where nothing was taken along keeps what lists have shown. */
export const knownBills = async <Bill extends { id: Id } = BillInfo>(dataType: string): Promise<Bill[]> => {
  const taken = await takenAlong<Bill>(dataType);
  return taken.length || worksOffline() ? taken : shownBills.all<Bill>(dataType);
};

/** Else the device only knows what lists have shown, and cannot say how many there are, or that there are none. */
export const wereTakenAlong = async (dataType: string): Promise<boolean> =>
  worksOffline() || (await takenAlong(dataType)).length > 0;
