import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { editSaveMeasurementReview, type MeasurementItemRecord } from '#/services/measurement';
import { Toast } from '#/widgets/overlay/Toast';
import { measurementsChanged } from '../bill/changes';
import { noRectification } from '../bill/noRectification';
import { staysHere, withRecords } from '../bill/onDevice';
import { keepRecords, saveChange } from '../bill/useMeasurement';
import { judgeBill } from '../judging';
import { keepReview, reviewsHere, type useReview } from '../review/useReview';

/** Saves one item of a bill. The rectification that was settled for a failed bill lasts as long as it stays failed. */
export async function saveItem(
  billId: Id,
  items: MeasurementItemRecord[],
  record: MeasurementItemRecord,
): Promise<void> {
  const [before, after] = [judgeBill(items), judgeBill(withRecords(items, [record]))];
  const staysFailed = before === false && after === false;
  const keeper = await saveChange(billId, {
    records: [{ ...record, inspectionId: billId }],
    ...(!staysFailed && { stateInfo: { inspectionId: billId, isOk: after, ...noRectification } }),
  });
  keepRecords(billId, [record]);
  measurementsChanged();
  if (keeper === 'device') tellKept();
}

const tellKept = () => Toast.info(t('暂无网络，已保存在本机'), 2);

/**
 * Saves one item of a review; the first one begins the review with all of its items. While the server cannot be reached
 * they stay on this device.
 */
export async function saveReviewItem(
  { bill, review, records = [] }: ReturnType<typeof useReview>,
  record: MeasurementItemRecord,
  submitKey: string,
) {
  if (!bill || !review) return;
  const { inspectionId, id } = review;
  const items = withRecords(records, [record]);
  const sent = id && !review.isUnsent ? [{ ...record, isReviewRecord: id }] : items;
  const rectificationId = bill.progressInfos.at(-1)?.id ?? -1;
  const body = { records: sent.map((one) => ({ ...one, inspectionId })), baseInfo: { inspectionId, rectificationId } };
  try {
    const reply = await editSaveMeasurementReview(storage.loadProject(), id, body, submitKey);
    keepReview({ rectificationId, ...review, id: id ?? reply.data?.id, items, isUnsent: false });
    await reviewsHere.drop(inspectionId);
  } catch (error) {
    if (!staysHere(error)) throw error;
    const kept = { rectificationId, ...review, items, isUnsent: true };
    await reviewsHere.keep(kept);
    keepReview(kept);
    tellKept();
  }
  measurementsChanged();
}
