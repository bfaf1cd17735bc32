import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import {
  editSaveMeasurementInspection,
  editSaveMeasurementReview,
  type MeasurementItemRecord,
} from '#/services/measurement';
import { measurementsChanged } from '../bill/changes';
import { noRectification } from '../bill/noRectification';
import { keepRecords, withRecords } from '../bill/useMeasurement';
import { judgeBill } from '../judging';
import { keepReview, type useReview } from '../review/useReview';

/** Saves one item of a bill. The rectification that was settled for a failed bill lasts as long as it stays failed. */
export async function saveItem(billId: Id, items: MeasurementItemRecord[], record: MeasurementItemRecord) {
  const [before, after] = [judgeBill(items), judgeBill(withRecords(items, [record]))];
  const staysFailed = before === false && after === false;
  await editSaveMeasurementInspection(storage.loadProject(), billId, {
    records: [{ ...record, inspectionId: billId }],
    ...(!staysFailed && { stateInfo: { inspectionId: billId, isOk: after, ...noRectification } }),
  });
  keepRecords(billId, [record]);
  measurementsChanged();
}

/** Saves one item of a review; the first one begins the review with all of its items. */
export async function saveReviewItem(
  { bill, review, records = [] }: ReturnType<typeof useReview>,
  record: MeasurementItemRecord,
  submitKey: string,
) {
  if (!bill || !review) return;
  const { inspectionId, id } = review;
  const items = withRecords(records, [record]);
  const sent = id ? [{ ...record, isReviewRecord: id }] : items;
  const rectificationId = bill.progressInfos.at(-1)?.id ?? -1;
  const reply = await editSaveMeasurementReview(
    storage.loadProject(),
    id,
    { records: sent.map((one) => ({ ...one, inspectionId })), baseInfo: { inspectionId, rectificationId } },
    submitKey,
  );
  keepReview({ rectificationId, ...review, id: id ?? reply.data?.id, items });
  measurementsChanged();
}
