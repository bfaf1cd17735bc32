import { type Id, sameId } from '#/core/ids';
import type {
  MeasurementBaseInfo,
  MeasurementBill,
  MeasurementBody,
  MeasurementInfo,
  MeasurementItemRecord,
  ReviewBody,
} from './measurementRecords';

/** Replaces the records of items by newer ones. */
export const withRecords = (
  items: readonly MeasurementItemRecord[] = [],
  records: readonly MeasurementItemRecord[] = [],
): MeasurementItemRecord[] =>
  items.map((item) => ({ ...item, ...records.find(({ itemId }) => sameId(itemId, item.itemId)) }));

/** The items of a bill as lists show them: with the results of a later review, but with the readings of the bill. */
export const withResults = <Item extends Pick<MeasurementItemRecord, 'itemId' | 'isOk'>>(
  items: readonly Item[],
  reviewed: readonly MeasurementItemRecord[] = [],
): Item[] =>
  items.map((item) => {
    const { isOk = item.isOk } = reviewed.find(({ itemId }) => sameId(itemId, item.itemId)) ?? {};
    return { ...item, isOk };
  });

/**
 * Merges two changes of a bill, or of its review. If both contain an item, the later record is used. Records of items
 * that the user has removed from the bill since are omitted.
 */
export const mergeChanges = <Body extends Partial<Record<keyof MeasurementBody, object>>>(
  earlier: Partial<Body> = {},
  later: Partial<Body> = {},
): Body => {
  const recordsOf = ({ records = [] }: Partial<Body>) => records as MeasurementItemRecord[];
  const isLater = ({ itemId }: MeasurementItemRecord) => recordsOf(later).some((one) => sameId(one.itemId, itemId));
  const baseInfo: MeasurementBaseInfo = { ...earlier.baseInfo, ...later.baseInfo };
  const isChosen = ({ itemId }: MeasurementItemRecord) =>
    baseInfo.items?.some((item) => sameId(item.itemId, itemId)) ?? true;
  const records = [...recordsOf(earlier).filter((record) => !isLater(record)), ...recordsOf(later)].filter(isChosen);
  const stateInfo = { ...earlier.stateInfo, ...later.stateInfo };
  return {
    ...(Object.keys(baseInfo).length && { baseInfo }),
    ...(Object.keys(stateInfo).length && { stateInfo }),
    ...(records.length && { records }),
  } as Body;
};

/**
 * A new review contains all items of the bill. If another device has begun it already, only the items that were measured
 * here are added, since the others would replace its readings.
 */
export const additionsTo = (reviewId: Id, { records = [], ...others }: ReviewBody): ReviewBody => ({
  ...others,
  records: records
    // Readings that the user has removed from the begun review are empty, too.
    .filter(
      ({ isReviewRecord, measurementRecords, files }) => isReviewRecord || measurementRecords?.length || files?.length,
    )
    .map((record) => ({ ...record, isReviewRecord: reviewId })),
});

/** Applies a change to a bill as the server does: fields that are not named stay. */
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
