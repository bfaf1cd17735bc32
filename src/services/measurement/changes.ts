import { type Id, sameId } from '#/core/ids';
import type { MeasurementBill, MeasurementBody, MeasurementInfo, MeasurementItemRecord } from './records';

/** Records take the place of those of the same items. */
export const withRecords = (
  items: readonly MeasurementItemRecord[] = [],
  records: readonly MeasurementItemRecord[] = [],
): MeasurementItemRecord[] =>
  items.map((item) => ({ ...item, ...records.find(({ itemId }) => sameId(itemId, item.itemId)) }));

/** Two changes of a bill, or of its review, as one: of an item that both name the later record counts. */
export const together = <Body extends Partial<Record<keyof MeasurementBody, object>>>(
  earlier: Partial<Body> = {},
  later: Partial<Body> = {},
): Body => {
  const recordsOf = ({ records = [] }: Partial<Body>) => records as MeasurementItemRecord[];
  const isLater = ({ itemId }: MeasurementItemRecord) => recordsOf(later).some((one) => sameId(one.itemId, itemId));
  const records = [...recordsOf(earlier).filter((record) => !isLater(record)), ...recordsOf(later)];
  const baseInfo = { ...earlier.baseInfo, ...later.baseInfo };
  const stateInfo = { ...earlier.stateInfo, ...later.stateInfo };
  return {
    ...(Object.keys(baseInfo).length && { baseInfo }),
    ...(Object.keys(stateInfo).length && { stateInfo }),
    ...(records.length && { records }),
  } as Body;
};

/** A bill with a change laid over it, as the server does: what is not named stays. */
export const changedInfo = <Info extends Partial<MeasurementInfo>>(
  before: Info,
  { baseInfo = {}, stateInfo = {}, records = [] }: MeasurementBody = {},
): Info => {
  const { items: wanted, ...place } = baseInfo;
  const { inspectionId: _id, ...state } = stateInfo;
  const known = (itemId: Id) => before.items?.find((item) => sameId(item.itemId, itemId));
  const items = wanted?.map((item) => known(item.itemId) ?? { ...item, isOk: null }) ?? before.items;
  return { ...before, ...place, ...state, items: withRecords(items, records) };
};

/** The same for a bill with its history. */
export const withChange = <Bill extends MeasurementBill>(bill: Bill, change?: MeasurementBody): Bill => ({
  ...bill,
  inspectionInfo: changedInfo(bill.inspectionInfo, change),
});
