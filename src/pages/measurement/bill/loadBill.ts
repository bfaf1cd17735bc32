import { QC_STATE_QUALIFIED, QC_STATE_STAGED } from '#/core/constants';
import { type Id, isLocalId, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { detailAfter, localRecord } from '#/offline/bills';
import { type FormTask, projectQueues } from '#/offline/projectQueues';
import { loadUnsentForm } from '#/offline/waitingForms/findUnsentForm';
import type { BillDetail } from '#/services/bills';
import {
  getMeasurementInventoryDetail,
  type MeasurementBill,
  type MeasurementBody,
  type MeasurementItemRecord,
} from '#/services/measurement';
import { withChange } from '#/services/measurement/changes';

export const MEASUREMENT = 'measurement';

/** A bill as the user works on it. */
export interface OpenedBill extends MeasurementBill {
  /** The queued change. Its readings are already included in the bill. */
  waiting?: FormTask;
  /** Items with readings from this device that the server rejects, because another user has submitted the bill. */
  notTaken?: MeasurementItemRecord[];
}

/** Returns the queued change of a bill. */
export const loadWaitingForm = (id: Id): Promise<FormTask | undefined> => loadUnsentForm(MEASUREMENT, id);

export const discardForm = (form: FormTask) => projectQueues().formDataTask.deleteTask(form);

/** Discards a queued change that the server has made useless. One that is just being sent stays until it is refused. */
export const dropForm = (form: FormTask) => discardForm(form).catch((error) => logError('measurement', error));

/** Whether the queued form contains the measurement itself, not a later step. */
export const isMeasuring = ({ url, method }: FormTask): boolean =>
  url.includes('/measurementInspection') && method !== 'DELETE' && !url.endsWith('/qualified');

const readingsOf = (item?: MeasurementItemRecord): string =>
  JSON.stringify(
    item?.measurementRecords?.map(({ areaRecords, measureValues }) =>
      [{ measureValues }, ...(areaRecords ?? [])].map((point) =>
        point.measureValues?.flatMap(({ value }) => (value === null || value === '' ? [] : [Number(value)])),
      ),
    ) ?? [],
  );

/** The records from this device that have other readings than the submitted ones, or more photos. */
const changedRecords = ({ inspectionInfo: { items = [] } }: MeasurementBill, { records = [] }: MeasurementBody) =>
  records.filter((record) => {
    const submitted = items.find(({ itemId }) => sameId(itemId, record.itemId));
    const hasMorePhotos = (record.files?.length ?? 0) > (submitted?.files?.length ?? 0);
    return hasMorePhotos || readingsOf(record) !== readingsOf(submitted);
  });

/** Loads a bill and adds the readings that are queued on this device. */
export async function loadBill(projectId: Id, known: Id): Promise<OpenedBill | undefined> {
  const { id, detail } = await localRecord(MEASUREMENT, known);
  const waiting = await loadWaitingForm(id);
  if (detail) {
    const { inspectionInfo, ...rest } = detail as MeasurementBill;
    return { ...rest, inspectionInfo: { ...inspectionInfo, qcState: QC_STATE_STAGED }, waiting };
  }
  if (isLocalId(id)) return undefined;
  const bill = (await getMeasurementInventoryDetail(projectId, id))?.data;
  if (!bill?.inspectionInfo || !waiting) return bill?.inspectionInfo && bill;
  const body: MeasurementBody = waiting.body ?? {};
  if (!isMeasuring(waiting)) {
    // The user cannot continue a review if another user has set the bill as qualified.
    const isLate = waiting.isDraft && bill.inspectionInfo.qcState === QC_STATE_QUALIFIED;
    return isLate ? { ...bill, notTaken: body.records } : { ...bill, waiting };
  }
  if (bill.inspectionInfo.qcState === QC_STATE_STAGED) return { ...withChange(bill, body), waiting };
  const notTaken = changedRecords(bill, body);
  if (notTaken.length) return { ...bill, notTaken };
  await dropForm(waiting);
  return bill;
}

/** The bill as it will be once the queued change is sent. */
export const afterSending = ({ waiting, ...bill }: OpenedBill): MeasurementBill =>
  waiting ? (detailAfter(bill as unknown as BillDetail, waiting) as unknown as MeasurementBill) : bill;
