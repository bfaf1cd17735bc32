import { QC_STATE_STAGED } from '#/core/constants';
import type { Id } from '#/core/ids';
import { getMeasurementInventoryDetail, type MeasurementBill } from '#/services/measurement';
import { billsHere, isOnlyHere, type OpenedBill, staysHere, withChange } from './onDevice';

const loadFromServer = async (projectId: Id, id: Id): Promise<MeasurementBill | undefined> => {
  const bill = (await getMeasurementInventoryDetail(projectId, id))?.data;
  return bill?.inspectionInfo && bill;
};

/** A bill with what was measured on this device since the server could last be reached. */
export async function loadBill(projectId: Id, id: Id): Promise<OpenedBill | undefined> {
  const here = await billsHere.load(id);
  if (isOnlyHere(id)) return here ?? undefined;
  if (!here) return loadFromServer(projectId, id);
  const bill = await loadFromServer(projectId, id).catch((error) => {
    if (!staysHere(error)) throw error;
    return undefined;
  });
  if (!bill) return here;
  if (bill.inspectionInfo.qcState !== QC_STATE_STAGED) {
    await billsHere.drop(id);
    return bill;
  }
  return { ...withChange(bill, here.unsent), unsent: here.unsent };
}
