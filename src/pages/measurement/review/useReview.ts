import { useEffect } from 'react';
import { QC_STATE_UNREVIEWED } from '#/core/constants';
import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';
import {
  getMeasurementReviewInfo,
  type MeasurementBill,
  type MeasurementItemRecord,
  type MeasurementReview,
} from '#/services/measurement';
import { RequestError } from '#/services/request';
import { useRecords } from '#/widgets/lists/useRecords';
import { MEASUREMENTS_CHANGED } from '../bill/changes';
import { makeShared } from '../bill/shared';
import { useMeasurement, withRecords } from '../bill/useMeasurement';
import { judgeItem } from '../judging';

/** The review of a bill; without an id it has not been begun on the server. */
type Review = Partial<MeasurementReview> & { inspectionId: Id };

const opened = makeShared<Review>();

export const keepReview = opened.set;

/**
 * What is measured again: the items that failed last, against the same design values. Their readings stand in the bill,
 * not here.
 */
const failedItems = ({ inspectionInfo, progressInfos }: MeasurementBill): MeasurementItemRecord[] =>
  progressInfos
    .reduce((latest, { items = [] }) => withRecords(latest, items), inspectionInfo.items ?? [])
    .flatMap(({ itemId, itemName, designValues, isOk }) => (isOk === true ? [] : [{ itemId, itemName, designValues }]));

/** A bill, its review, and the items that are measured again. */
export function useReview(id: Id) {
  const measurement = useMeasurement(id);
  const list = useRecords({
    load: async (): Promise<Review[]> => {
      const reply = await getMeasurementReviewInfo(storage.loadProject(), id);
      if (!reply) throw new RequestError('');
      return [{ ...reply.data, inspectionId: id }];
    },
    query: { id },
    reloadOn: [MEASUREMENTS_CHANGED],
    keyOf: ({ inspectionId }) => String(inspectionId),
  });
  const [loaded] = list.records;
  useEffect(() => {
    if (loaded) opened.set(loaded);
  }, [loaded]);
  const shared = opened.use();
  const review = shared && sameId(shared.inspectionId, id) ? shared : loaded;

  const { bill } = measurement;
  const all = bill?.inspectionInfo.items ?? [];
  const records = (review?.items ?? (bill ? failedItems(bill) : [])).map((record): MeasurementItemRecord => {
    const { standard, checkPointCount, groupNum } = all.find(({ itemId }) => sameId(itemId, record.itemId)) ?? {};
    return { ...record, isOk: judgeItem(record.measurementRecords), standard, checkPointCount, groupNum };
  });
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
