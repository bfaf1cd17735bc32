import { storage } from '#/core/session';
import type { Written } from '#/services/bills/write';
import {
  createSubmitMeasurementInspection,
  editSubmitMeasurementInspection,
  type MeasurementBody,
  type MeasurementInfo,
  type MeasurementStateInfo,
} from '#/services/measurement';
import { billsHere, isOnlyHere, keyOf, together } from '../bill/onDevice';
import { titleOf } from '../bill/texts';

/** The name that a bill has on this device says nothing to the server. */
const withoutId = ({ stateInfo, records, ...body }: MeasurementBody): MeasurementBody => ({
  ...body,
  stateInfo: { ...stateInfo, inspectionId: undefined },
  records: records?.map((record) => ({ ...record, inspectionId: undefined })),
});

/**
 * Submits a measurement, with whatever the server has missed of it. Without a network it waits as one form, if the user
 * wants that.
 */
export async function submitResult(
  bill: MeasurementInfo,
  stateInfo: Partial<MeasurementStateInfo>,
  submitKey: string,
): Promise<Written> {
  const { id, items = [] } = bill;
  const project = storage.loadProject();
  const words = `${titleOf(bill)} ${items.map(({ itemName }) => itemName).join('、')}`;
  const body = together((await billsHere.load(id))?.unsent, { stateInfo });
  const reply = isOnlyHere(id)
    ? await createSubmitMeasurementInspection(project, withoutId(body), keyOf(id), words)
    : await editSubmitMeasurementInspection(project, id, body, submitKey, words);
  await billsHere.drop(id);
  return reply;
}
