import { QC_STATE_STAGED } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import {
  getMeasurementInventoryDetail,
  type MeasurementBill,
  type MeasurementItemRecord,
} from '#/services/measurement';
import { billsHere, isOnlyHere, type OpenedBill, staysHere, withChange } from './onDevice';

const loadFromServer = async (projectId: Id, id: Id): Promise<MeasurementBill | undefined> => {
  const bill = (await getMeasurementInventoryDetail(projectId, id))?.data;
  return bill?.inspectionInfo && bill;
};

const readingsOf = (item?: MeasurementItemRecord): string =>
  JSON.stringify(
    item?.measurementRecords?.map(({ areaRecords, measureValues }) =>
      [{ measureValues }, ...(areaRecords ?? [])].map((point) =>
        point.measureValues?.flatMap(({ value }) => (value === null || value === '' ? [] : [Number(value)])),
      ),
    ) ?? [],
  );

/** What was measured here and differs from what was submitted. */
const missedBy = ({ inspectionInfo: { items = [] } }: MeasurementBill, here: OpenedBill): MeasurementItemRecord[] => {
  const isUnsent = ({ itemId }: MeasurementItemRecord) =>
    here.unsent?.records?.some((record) => sameId(record.itemId, itemId));
  const submitted = (itemId: Id) => items.find((item) => sameId(item.itemId, itemId));
  return (here.inspectionInfo.items ?? [])
    .filter(isUnsent)
    .filter((item) => readingsOf(item) !== readingsOf(submitted(item.itemId)));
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
    const notTaken = missedBy(bill, here);
    if (notTaken.length) return { ...bill, notTaken };
    await billsHere.drop(id);
    return bill;
  }
  return { ...withChange(bill, here.unsent), unsent: here.unsent };
}
