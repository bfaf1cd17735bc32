import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { OfflineBasicData } from '#/offline/dataFolders';
import { randomKey } from '#/offline/projectQueues';
import { LocalDataFileLoader } from '#/offline/storedReplies';
import type { Written } from '#/services/bills/slots';
import {
  editSaveMeasurementReview,
  type MeasurementItemRecord,
  measurementPaths,
  type ReviewBody,
} from '#/services/measurement';
import { additionsTo, mergeChanges, withRecords } from '#/services/measurement/changes';
import { presentPlace } from '#/services/tenant/place';
import { reachesServer } from '#/transport/network/connection';
import { measurementsChanged } from '../bill/changes';
import { noRectification } from '../bill/noRectification';
import { withReopening } from '../bill/sendMeasured';
import { saveChange } from '../bill/useMeasurement';
import { keepReview, NO_RECTIFICATION, presentReview, type useReview, waitingReview } from '../bill/useReview';
import { judgeBill } from '../judging';

/** The message after an item was saved. There is none if the server has it or gets it now, since the next page shows it. */
const queuedMessage = ({ isQueued }: Written): string | undefined =>
  isQueued && !reachesServer() ? t('暂无网络，已保存在本机') : undefined;

/** Saves an item of a bill. If the bill's result changes, the rectification that was entered for it is reset. */
export async function saveItem(billId: Id, items: MeasurementItemRecord[], record: MeasurementItemRecord) {
  const [before, after] = [judgeBill(items), judgeBill(withRecords(items, [record]))];
  const staysFailed = before === false && after === false;
  const reply = await saveChange(billId, {
    records: [record],
    ...(!staysFailed && { stateInfo: { isOk: after, ...noRectification } }),
  });
  measurementsChanged();
  return queuedMessage(reply);
}

/**
 * Saves an item of a review. The first one creates the review with all its items. Without a network, they are queued.
 */
export async function saveReviewItem(
  { bill, review: shown, records = [] }: ReturnType<typeof useReview>,
  record: MeasurementItemRecord,
  submitKey: string,
) {
  if (!bill || !shown) return undefined;
  const place = presentPlace();
  const review = await presentReview(shown);
  place.check();
  const { inspectionId, id } = review;
  const items = withRecords(withRecords(records, review.items), [record]);
  const sent = id ? [{ ...record, isReviewRecord: id }] : items;
  const rectificationId = review.rectificationId ?? NO_RECTIFICATION;
  const change = {
    records: sent.map((one) => ({ ...one, inspectionId })),
    baseInfo: { inspectionId, rectificationId },
  };
  const waiting = await waitingReview(review);
  const earlier = id && waiting ? additionsTo(id, waiting.body) : waiting?.body;
  const body = mergeChanges<ReviewBody>(earlier, change);
  const key = waiting?.id ?? (id ? randomKey() : submitKey);
  const { projectId } = place;
  const copies = OfflineBasicData();
  const send = () => editSaveMeasurementReview(projectId, id, body, key);
  const reply = await withReopening(key, bill, send, 'MeasurementReviewCreatePage');
  // If the request was queued, the reply contains only the id of the queued form.
  const saved = { ...review, id: id ?? (reply.isQueued ? undefined : reply.data?.id), items };
  keepReview(saved);
  // If the network is lost before the server returns the review again, the device's copy is shown.
  if (!reply.isQueued)
    await LocalDataFileLoader.keep(copies, measurementPaths.begunReview(projectId, inspectionId), {
      data: saved,
    }).catch((error) => logError('copy of a review', error));
  measurementsChanged();
  return queuedMessage(reply);
}
