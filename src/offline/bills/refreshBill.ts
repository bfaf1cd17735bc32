import { logError } from '#/core/log';
import type { ChangedRecord } from '#/services/bills/write';
import type { BillKind } from './BillStore';
import { downloadBill, isRefused, presentPlace } from './downloadBills';

/** Under which name the forms about a kind of bills wait to be sent. */
export const dataTypes: Record<BillKind, string> = {
  quality: 'quality',
  security: 'safety',
  measurement: 'measurement',
  inspectionForms: 'inspectionForm',
};

/** The server goes on working on a change after it has answered. */
const SOON = 3000;

/**
 * Brings the copy of a bill up to date that was changed on the server, if the device has one. Whoever takes bills along
 * also has those that he has made himself since.
 */
export const refreshBill = (dataType: string, { id, inspectionType, isNew }: ChangedRecord): void => {
  const kind = (Object.keys(dataTypes) as BillKind[]).find((one) => dataTypes[one] === dataType);
  if (!kind) return;
  const place = presentPlace();
  const refresh = async () => {
    const isKept = isNew && (await place.store.count(kind)) > 0;
    const bill = (await place.store.find(kind, id)) ?? (isKept ? { id, inspectionType } : undefined);
    if (!bill) return;
    try {
      await downloadBill(kind, bill, place, true);
    } catch (error) {
      // It was deleted, or is none of the user's business any more.
      if (!isRefused(error)) throw error;
      await place.store.remove(kind, id);
    }
  };
  setTimeout(() => void refresh().catch((error) => logError('the copy of a bill', error)), SOON);
};
