import { QC_STATE_STAGED } from '#/core/constants';
import { type Id, isLocalId, sameId } from '#/core/ids';
import { detailAfter, madeHere } from '#/offline/bills';
import { waitingForm } from '#/offline/forms/waitingForm';
import { type FormTask, projectQueues } from '#/offline/projectQueues';
import type { BillDetail } from '#/services/bills';
import {
  getMeasurementInventoryDetail,
  type MeasurementBill,
  type MeasurementBody,
  type MeasurementItemRecord,
} from '#/services/measurement';
import { withChange } from '#/services/measurement/changes';

export const MEASUREMENT = 'measurement';

/** A bill as its user works on it. */
export interface OpenedBill extends MeasurementBill {
  /** What waits on this device to be sent. What was measured in it stands in the bill already. */
  waiting?: FormTask;
  /** Items as they were measured here, which the server can't take any more: somebody else has submitted the bill. */
  notTaken?: MeasurementItemRecord[];
}

/** What was done to a bill here, and the server has not heard of. */
export const waitingFor = (id: Id): Promise<FormTask | undefined> => waitingForm(MEASUREMENT, id);

export const forget = (form: FormTask) => projectQueues().formDataTask.deleteTask(form);

/** Whether a form holds the measurement itself, and not what followed it. */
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

/** What was measured here and differs from what was submitted. */
const missedBy = ({ inspectionInfo: { items = [] } }: MeasurementBill, { records = [] }: MeasurementBody) =>
  records.filter(
    (record) => readingsOf(record) !== readingsOf(items.find(({ itemId }) => sameId(itemId, record.itemId))),
  );

/** A bill with what was measured on this device since the server could last be reached. */
export async function loadBill(projectId: Id, known: Id): Promise<OpenedBill | undefined> {
  const { id, detail } = await madeHere(MEASUREMENT, known);
  const waiting = await waitingFor(id);
  if (detail) {
    const { inspectionInfo, ...rest } = detail as MeasurementBill;
    return { ...rest, inspectionInfo: { ...inspectionInfo, qcState: QC_STATE_STAGED }, waiting };
  }
  if (isLocalId(id)) return undefined;
  const bill = (await getMeasurementInventoryDetail(projectId, id))?.data;
  if (!bill?.inspectionInfo || !waiting) return bill?.inspectionInfo && bill;
  if (!isMeasuring(waiting)) return { ...bill, waiting };
  const body = waiting.body as MeasurementBody;
  if (bill.inspectionInfo.qcState === QC_STATE_STAGED) return { ...withChange(bill, body), waiting };
  const notTaken = missedBy(bill, body);
  if (notTaken.length) return { ...bill, notTaken };
  await forget(waiting);
  return bill;
}

/** The bill as it will be once what waits is sent. */
export const afterSending = ({ waiting, ...bill }: OpenedBill): MeasurementBill =>
  waiting ? (detailAfter(bill as unknown as BillDetail, waiting) as unknown as MeasurementBill) : bill;
