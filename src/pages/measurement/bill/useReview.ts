import { useEffect } from 'react';
import { QC_STATE_UNREVIEWED } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import { type FormTask, isSent, projectQueues } from '#/offline/projectQueues';
import { LocalDataFileLoader } from '#/offline/storedReplies';
import { RECORDS_CHANGED } from '#/services/bills/changes';
import { unseenStep } from '#/services/bills/unseenSteps';
import {
  getMeasurementReviewInfo,
  type MeasurementBill,
  type MeasurementItemRecord,
  type MeasurementReview,
  measurementPaths,
  type ReviewBody,
} from '#/services/measurement';
import { withRecords } from '#/services/measurement/changes';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered, RequestError } from '#/transport/RequestError';
import { idIn } from '#/transport/receipt';
import { useRecords } from '#/widgets/lists/useRecords';
import { judgeItem } from '../judging';
import { failedItems } from './lastReadings';
import { loadWaitingForm } from './loadBill';
import { makeShared } from './shared';
import { useMeasurement } from './useMeasurement';

/** The review after the bill's last step. It has no id until it is saved on the server. */
export interface Review extends Partial<MeasurementReview> {
  inspectionId: Id;
  /** The placeholder for the rectification, in readings that were saved before the device had loaded it. */
  unseenId?: Id;
}

/** If the server cannot be reached, this assumes that there is no review yet, so that the user can start one. */
const begunReview = async (id: Id): Promise<Partial<MeasurementReview> | null> => {
  const reply = await getMeasurementReviewInfo(storage.loadProject(), id).catch((error) => {
    if (!isUnanswered(error)) throw error;
    return { data: null };
  });
  if (!reply && reachesServer()) throw new RequestError('');
  return reply?.data ?? null;
};

type Round = Pick<Review, 'inspectionId' | 'rectificationId' | 'unseenId'>;

/** Saved with a review if the bill's history has no rectification. */
export const NO_RECTIFICATION = -1;

/** Stored data may belong to an earlier round, whose results no longer count. */
const isOf = ({ rectificationId = NO_RECTIFICATION, unseenId }: Round, one: { rectificationId?: Id }): boolean =>
  !one.rectificationId || [rectificationId, unseenId].some((id) => sameId(one.rectificationId, id));

/** The content of a form, if it contains readings of this round. */
const readingsIn = (form: FormTask | undefined, round: Round): ReviewBody | undefined => {
  if (!form?.url.includes('/measurementReviews') || !sameId(form.formId, round.inspectionId)) return undefined;
  const body: ReviewBody = form.body ?? {};
  return isOf(round, body.baseInfo ?? {}) ? body : undefined;
};

/** Returns the queued readings of the review. */
export const waitingReview = async (round: Round) => {
  const form = await loadWaitingForm(round.inspectionId);
  const body = readingsIn(form, round);
  return form && body && { id: form.id, body };
};

/**
 * The readings that the queue has sent since the server last returned the review. Without a network, the stored reply
 * does not contain them.
 */
const sentReadings = async (round: Round) => {
  const path = measurementPaths.begunReview(storage.loadProject(), round.inspectionId);
  const known = (await (await LocalDataFileLoader.loadCopy(path))?.time()) ?? 0;
  return projectQueues().formDataTask.taskItems.flatMap((form) => {
    const { records } = (isSent(form) && form.mtime > known && readingsIn(form, round)) || {};
    return records ? { id: idIn(form.retData), records } : [];
  });
};

const loadReview = async (round: Round): Promise<Review> => {
  const [reply, waiting] = await Promise.all([begunReview(round.inspectionId), waitingReview(round)]);
  const begun = reply && isOf(round, reply) ? reply : undefined;
  const sent = reachesServer() ? [] : await sentReadings(round);
  const { stateInfo, records } = waiting?.body ?? {};
  const items = [...sent.map((form) => form.records), ...(records ? [records] : [])].reduce(
    (known, later) => (known?.length ? withRecords(known, later) : later),
    begun?.items,
  );
  const id = begun?.id ?? sent.find((form) => form.id)?.id;
  return { ...begun, ...round, id, items, description: stateInfo?.description ?? begun?.description };
};

/**
 * The review to which an item is saved. Another device may have begun it since the page was loaded, and a new one would
 * replace its readings.
 */
export const presentReview = async (shown: Review): Promise<Review> =>
  shown.id || !reachesServer() ? shown : loadReview(shown);

const opened = makeShared<Review>();

export const keepReview = opened.set;

/** The failed items, with the same design values but without their old readings. */
const itemsToMeasureAgain = (bill: MeasurementBill): MeasurementItemRecord[] =>
  failedItems(bill).map(({ itemId, itemName, designValues }) => ({ itemId, itemName, designValues }));

/** A bill with its review and the items to measure again. */
export function useReview(id: Id) {
  const measurement = useMeasurement(id);
  const isDue = measurement.bill?.inspectionInfo.qcState === QC_STATE_UNREVIEWED;
  const bill = isDue || measurement.isPresent ? measurement.bill : undefined;
  const round = bill?.progressInfos.at(-1)?.id;
  const unseenId = bill && unseenStep(measurementPaths.detail(storage.loadProject(), id), bill.inspectionInfo).id;
  const list = useRecords({
    load: async () => (bill ? [await loadReview({ inspectionId: id, rectificationId: round, unseenId })] : []),
    // The history may have no rectification, so wait for the bill itself.
    query: { id, round, isLoaded: Boolean(bill) },
    reloadOn: [RECORDS_CHANGED],
    keyOf: ({ inspectionId }) => String(inspectionId),
  });
  const [loaded] = list.records;
  useEffect(() => {
    if (loaded) opened.set(loaded);
  }, [loaded]);
  const shared = opened.use();
  const isShared = shared && sameId(shared.inspectionId, id) && sameId(shared.rectificationId, round);
  const review = isShared ? shared : loaded;

  const all = bill?.inspectionInfo.items ?? [];
  const records = (review?.items ?? (bill ? itemsToMeasureAgain(bill) : [])).map((record): MeasurementItemRecord => {
    const { standard, checkPointCount, groupNum } = all.find(({ itemId }) => sameId(itemId, record.itemId)) ?? {};
    return { ...record, isOk: judgeItem(record.measurementRecords), standard, checkPointCount, groupNum };
  });
  const isReady = Boolean(bill && review);
  return {
    bill,
    isPassed: bill && !isDue,
    review,
    records: isReady ? records : undefined,
    error: isReady ? undefined : (measurement.error ?? list.error),
    retry: () => {
      measurement.retry();
      list.retry();
    },
  };
}
