/*
 * Finds the review of a bill and joins it with the bill into the records that are measured again.
 * loadReview looks on the device first and then asks the server; useReview puts the result into a
 * shared store, where keepReview can replace it. The review's own items take precedence, and
 * without them the bill's failed items are offered with no readings.
 */
import { useEffect } from 'react';
import { QC_STATE_UNREVIEWED } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { formKey } from '#/platform/storage/interruptedForm';
import { getRecord, removeRecord, setRecord } from '#/platform/storage/keptRecord';
import {
  getMeasurementReviewInfo,
  type MeasurementBill,
  type MeasurementItemRecord,
  type MeasurementReview,
} from '#/services/measurement';
import { RequestError } from '#/services/transport/request';
import { useRecords } from '#/widgets/lists/useRecords';
import { MEASUREMENTS_CHANGED } from '../bill/changes';
import { failedItems } from '../bill/lastReadings';
import { staysHere } from '../bill/onDevice';
import { makeShared } from '../bill/shared';
import { useMeasurement } from '../bill/useMeasurement';
import { judgeItem } from '../judging';

/** The review of a bill; without an id it has not been begun on the server. */
export interface Review extends Partial<MeasurementReview> {
  /**
   * The id of the bill, not of the review. It makes the storage key and tells whose review the
   * shared one is.
   */
  inspectionId: Id;
  /** Its readings are on this device only. */
  isUnsent?: boolean;
}

const keyOf = (billId: Id) => `${formKey.current()}_measurementReview_${billId}`;

/** Reviews that were measured without a network, by their bills. */
export const reviewsHere = {
  load: (billId: Id) => getRecord<Review>(keyOf(billId)),
  keep: (review: Review) => setRecord(keyOf(review.inspectionId), review),
  drop: (billId: Id) => removeRecord(keyOf(billId)),
};

/**
 * The copy on the device wins, since its readings may not have reached the server. An error that
 * staysHere accepts yields an empty review, so measuring can begin; other errors go to the caller.
 */
const loadReview = async (id: Id): Promise<Review> => {
  const here = await reviewsHere.load(id);
  if (here) return here;
  try {
    const reply = await getMeasurementReviewInfo(storage.loadProject(), id);
    // Thrown inside the try, so an empty reply passes the same staysHere check as a failed
    // request.
    if (!reply) throw new RequestError('');
    return { ...reply.data, inspectionId: id };
  } catch (error) {
    if (!staysHere(error)) throw error;
    return { inspectionId: id };
  }
};

const opened = makeShared<Review>();

export const keepReview = opened.set;

/** What is measured again, against the same design values. The readings that failed stand in the bill, not here. */
const toMeasureAgain = (bill: MeasurementBill): MeasurementItemRecord[] =>
  failedItems(bill).map(({ itemId, itemName, designValues }) => ({ itemId, itemName, designValues }));

/** A bill, its review, and the items that are measured again. */
export function useReview(id: Id) {
  const measurement = useMeasurement(id);
  const list = useRecords({
    load: async () => [await loadReview(id)],
    query: { id },
    reloadOn: [MEASUREMENTS_CHANGED],
    keyOf: ({ inspectionId }) => String(inspectionId),
  });
  const [loaded] = list.records;
  useEffect(() => {
    // While loading, the list has no first record; the check keeps that from wiping a review that
    // is already shared.
    if (loaded) opened.set(loaded);
  }, [loaded]);
  const shared = opened.use();
  // The shared review may belong to another bill: with 4 shared and 5 open, the loaded one is used
  // until the effect has shared it.
  const review = shared && sameId(shared.inspectionId, id) ? shared : loaded;

  const { bill } = measurement;
  const all = bill?.inspectionInfo.items ?? [];
  // The verdict is judged afresh from the readings, and the limits come from the bill's item with
  // the same id. Without such an item they are undefined.
  const records = (review?.items ?? (bill ? toMeasureAgain(bill) : [])).map((record): MeasurementItemRecord => {
    const { standard, checkPointCount, groupNum } = all.find(({ itemId }) => sameId(itemId, record.itemId)) ?? {};
    return { ...record, isOk: judgeItem(record.measurementRecords), standard, checkPointCount, groupNum };
  });
  // Once both parts are there, a later loading error is not reported, so the page keeps its
  // content.
  const isReady = Boolean(bill && review);
  return {
    bill,
    isPassed: bill && bill.inspectionInfo.qcState !== QC_STATE_UNREVIEWED,
    review,
    records: isReady ? records : undefined,
    error: isReady ? undefined : (measurement.error ?? list.error),
    retry: () => {
      measurement.retry();
      list.retry();
    },
  };
}
