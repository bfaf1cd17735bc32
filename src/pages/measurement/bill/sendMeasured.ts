import { type Id, isLocalId, localId, localKey } from '#/core/ids';
import { storage } from '#/core/session';
import { randomKey } from '#/offline/projectQueues';
import { formPages } from '#/offline/projectQueues/formPages';
import { serverId } from '#/offline/waitingForms/findUnsentForm';
import type { Written } from '#/services/bills/slots';
import {
  createSaveMeasurementInspection,
  createSubmitMeasurementInspection,
  editSaveMeasurementInspection,
  editSubmitMeasurementInspection,
  type MeasurementBill,
  type MeasurementBody,
  type MeasurementInfo,
} from '#/services/measurement';
import { mergeChanges } from '#/services/measurement/changes';
import { isMeasuring, loadWaitingForm } from './loadBill';
import { titleOf } from './texts';

/** Adds the bill's id to the parts of a change. A local id is omitted, since the server doesn't know it. */
const partsOf = (id: Id, { stateInfo, records, ...body }: MeasurementBody): MeasurementBody => {
  const inspectionId = isLocalId(id) ? undefined : id;
  return {
    ...body,
    ...(stateInfo && { stateInfo: { ...stateInfo, inspectionId } }),
    ...(records && { records: records.map((record) => ({ ...record, inspectionId })) }),
  };
};

/** A description of the bill for the list of queued forms. */
export const describeBill = (bill: Partial<MeasurementInfo>): string =>
  `${titleOf(bill as MeasurementInfo)} ${(bill.items ?? []).map(({ itemName }) => itemName).join('、')}`;

/** Registers the bill's page while it is sent. If it is queued, it can be opened again from there with all readings. */
export const withReopening = <Reply>(
  key: string,
  { inspectionInfo, progressInfos }: MeasurementBill,
  send: () => Promise<Reply>,
  name = 'MeasurementEditPage',
): Promise<Reply> => {
  const params = { item: { value: { id: inspectionInfo.id } } };
  const close = formPages.add(key, () => ({ name, params, values: {}, about: { inspectionInfo, progressInfos } }));
  return send().finally(close);
};

/** Creates a bill. Without a network it gets a local id, which is derived from the key. */
export async function createBill(
  baseInfo: NonNullable<MeasurementBody['baseInfo']>,
  key: string,
): Promise<Id | undefined> {
  const { items: _items, ...place } = baseInfo;
  const bill = { inspectionInfo: { ...place, id: localId(key), qcState: '' }, progressInfos: [] };
  const reply = await withReopening(key, bill, () =>
    createSaveMeasurementInspection(
      storage.loadProject(),
      { baseInfo },
      key,
      describeBill(baseInfo as MeasurementInfo),
    ),
  );
  return reply.isQueued ? localId(key) : reply.data?.id;
}

/**
 * Saves a measurement together with earlier queued changes. With a key, submits it. Without a network, everything is
 * queued as a single form.
 */
export async function sendMeasured(bill: MeasurementBill, change: MeasurementBody, submitKey = ''): Promise<Written> {
  const id = serverId(bill.inspectionInfo.id);
  const waiting = await loadWaitingForm(id);
  const earlier = waiting && isMeasuring(waiting) ? (waiting.body as MeasurementBody) : undefined;
  const body = partsOf(id, mergeChanges(earlier, change));
  const key = waiting?.id ?? (isLocalId(id) ? localKey(id) : submitKey || randomKey());
  const project = storage.loadProject();
  const description = describeBill(bill.inspectionInfo);
  return withReopening(key, bill, () => {
    if (isLocalId(id)) {
      const send = submitKey ? createSubmitMeasurementInspection : createSaveMeasurementInspection;
      return send(project, body, key, description);
    }
    const send = submitKey ? editSubmitMeasurementInspection : editSaveMeasurementInspection;
    return send(project, id, body, key, description);
  });
}
