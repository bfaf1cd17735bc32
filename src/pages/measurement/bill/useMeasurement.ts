import { useEffect } from 'react';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import {
  getMeasurementInventoryDetail,
  type MeasurementBill,
  type MeasurementInfo,
  type MeasurementItemRecord,
} from '#/services/measurement';
import { useRecords } from '#/widgets/lists/useRecords';
import { isMeasured } from '../judging';
import { MEASUREMENTS_CHANGED } from './changes';
import { makeShared } from './shared';

/** The bill that the user works on. Where the network has gone, he goes on measuring. */
const opened = makeShared<MeasurementBill>();

/** Records take the place of those of the same items. */
export const withRecords = (
  items: readonly MeasurementItemRecord[] = [],
  records: readonly MeasurementItemRecord[],
): MeasurementItemRecord[] =>
  items.map((item) => ({ ...item, ...records.find(({ itemId }) => sameId(itemId, item.itemId)) }));

/** Shows on all pages of a bill what has just been saved. */
export const keepRecords = (billId: Id, records: readonly MeasurementItemRecord[]): void => {
  const bill = opened.get();
  if (!bill || !sameId(bill.inspectionInfo.id, billId)) return;
  const items = withRecords(bill.inspectionInfo.items, records);
  opened.set({ ...bill, inspectionInfo: { ...bill.inspectionInfo, items } });
};

/** The bill on which the user works, as it was saved last. */
export const savedBill = (billId?: Id): MeasurementInfo | undefined => {
  const bill = opened.get()?.inspectionInfo;
  return sameId(bill?.id, billId) ? bill : undefined;
};

/** Its items that have readings. */
export const measuredItems = (billId?: Id): MeasurementItemRecord[] =>
  savedBill(billId)?.items?.filter(({ measurementRecords = [] }) =>
    measurementRecords.some(({ areaRecords = [] }) => areaRecords.some(isMeasured)),
  ) ?? [];

/** A bill with its history, loaded again whenever one changes. */
export function useMeasurement(id: Id, projectId?: Id) {
  const { records, error, retry } = useRecords({
    load: async () => {
      const bill = (await getMeasurementInventoryDetail(projectId ?? storage.loadProject(), id))?.data;
      return bill?.inspectionInfo && [bill];
    },
    query: { id, projectId },
    reloadOn: [MEASUREMENTS_CHANGED],
    keyOf: ({ inspectionInfo }) => String(inspectionInfo.id),
  });
  const [loaded] = records;
  useEffect(() => {
    if (loaded) opened.set(loaded);
  }, [loaded]);
  const shared = opened.use();
  // Without a network the bill stays in sight; one that is gone, or no longer open to the user, does not.
  const isGone = [403, 404].includes(Object(Object(error).response).status);
  const known = shared && sameId(shared.inspectionInfo.id, id) ? shared : loaded;
  const bill = isGone ? undefined : known;
  return { bill, error: bill ? undefined : error, retry };
}
