import { logError } from '#/core/log';
import type { ChangedRecord } from '#/services/bills/slots';
import { changedBy } from '#/services/bills/write';
import { reachesServer } from '#/transport/network/connection';
import { keepTrying } from '#/transport/network/keepTrying';
import { projectQueues } from '../projectQueues';
import { type BillKind, kindOf } from './BillStore';
import { copyIsNew } from './copies';
import { presentPlace, renewBill } from './downloadBills';
import { shownBills } from './shownBills';

type Place = ReturnType<typeof presentPlace>;

const refresh = async (kind: BillKind, { id, inspectionType, isNew }: ChangedRecord, place: Place): Promise<void> => {
  const isKept = isNew && (await place.store.count(kind)) > 0;
  const bill = (await place.store.find(kind, id)) ?? (isKept ? { id, inspectionType } : undefined);
  if (bill) await renewBill(kind, bill, place);
  await copyIsNew(place.owner, kind, id);
};

/** The server goes on working on a change after it has answered. */
const SOON = 3000;

/**
 * Brings the copy of a bill up to date that was changed on the server, if the device has one. Whoever takes bills along
 * also has those that he has made himself since.
 */
export const refreshBill = (dataType: string, record: ChangedRecord): void => {
  shownBills.drop(dataType, record.id);
  const kind = kindOf(dataType);
  if (!kind) return;
  const place = presentPlace();
  setTimeout(() => void refresh(kind, record, place).catch((error) => logError('the copy of a bill', error)), SOON);
};

const refreshOld = async (): Promise<void> => {
  if (!reachesServer()) return;
  const place = presentPlace();
  const queues = projectQueues(place.owner);
  await queues.loadForms();
  for (const { dataType = '', formId, body, retData } of queues.formDataTask.taskItems.filter(
    (form) => form.isCopyOld,
  )) {
    const [kind, record] = [kindOf(dataType), changedBy(formId, body, retData)];
    if (kind && record) await refresh(kind, record, place);
  }
};

/** The same for what could not be brought when its form was sent: the network was gone again, or its user elsewhere. */
export const refreshOldCopies = keepTrying('copies of bills', refreshOld).begin;
