import { useEffect } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { firstId } from '#/offline/forms/waitingForm';
import { formKey } from '#/platform/storage/interruptedForm';
import { getRecord, removeRecord, setRecord } from '#/platform/storage/keptRecord';
import { getItem } from '#/platform/storage/keyValue';
import type { MeasurementItemRecord } from '#/services/measurement';
import { Toast } from '#/widgets/overlay/Toast';
import { MEASUREMENT } from './loadBill';
import { makeShared } from './shared';

/** What was typed for an item and is not saved yet. It belongs to one person in one project. */
export type KeptReadings = Pick<MeasurementItemRecord, 'measurementRecords' | 'designValues' | 'files' | 'isOk'>;

/** Names an item of a bill, or of its review. A bill that was begun without a network keeps its name once it is sent. */
export const readingsKey = (billId: Id, itemId: Id, isReview = false): string =>
  `${formKey.current()}_measurement_${firstId(MEASUREMENT, billId)}_${isReview ? 'review_' : ''}${itemId}`;

const unsaved = makeShared<ReadonlySet<string>>();

const mark = (key: string, isKept: boolean) => {
  if (Boolean(unsaved.get()?.has(key)) === isKept) return;
  const after = new Set(unsaved.get());
  if (isKept) after.add(key);
  else after.delete(key);
  unsaved.set(after);
};

export const loadReadings = (key: string): Promise<KeptReadings | null> => getRecord<KeptReadings>(key);

export const keepReadings = (key: string, readings: KeptReadings): Promise<void> => {
  mark(key, true);
  return setRecord(key, readings);
};

export const dropReadings = (key: string): Promise<void> => {
  mark(key, false);
  return removeRecord(key);
};

const keysOf = (billId: Id, { itemId }: Pick<MeasurementItemRecord, 'itemId'>) => [
  readingsKey(billId, itemId),
  readingsKey(billId, itemId, true),
];

/** Nobody will go on with these items: the bill is submitted or gone. */
export const forgetReadings = (billId: Id, items: readonly MeasurementItemRecord[] = []): void => {
  const keys = items.flatMap((item) => keysOf(billId, item));
  Promise.all(keys.map(dropReadings)).catch((error) => logError('kept readings', error));
};

/**
 * A verdict that leaves out what has just been measured may be wrong: the user first saves such readings, or gives them
 * up. Answers whether there are any, and tells him so.
 */
export async function hasUnsaved(billId: Id, items: readonly MeasurementItemRecord[] = []): Promise<boolean> {
  for (const item of items) {
    const kept = await Promise.all(keysOf(billId, item).map(loadReadings));
    if (!kept.some(Boolean)) continue;
    Toast.info(`${item.itemName ?? ''} ${t('有未保存的测量数据')}`.trim(), 2);
    return true;
  }
  return false;
}

/** Which of these items wait on the device, also from an earlier start of the client. */
export function useUnsaved(keys: readonly string[]): ReadonlySet<string> | undefined {
  const names = keys.join('\n');
  useEffect(() => {
    for (const key of names.split('\n').filter(Boolean)) {
      getItem(key).then(
        (text) => text !== null && mark(key, true),
        (error) => logError('kept readings', error),
      );
    }
  }, [names]);
  return unsaved.use();
}
