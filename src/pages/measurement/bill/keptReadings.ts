import { useEffect } from 'react';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { idBeforeSending } from '#/offline/waitingForms/findUnsentForm';
import { formKey } from '#/platform/storage/interruptedForm';
import { getRecord, removeRecord, setRecord } from '#/platform/storage/keptRecord';
import { getItem } from '#/platform/storage/keyValue';
import type { MeasurementItemRecord } from '#/services/measurement';
import { Toast } from '#/widgets/overlay/Toast';
import { MEASUREMENT } from './loadBill';
import { makeShared } from './shared';

/** Unsaved readings of an item. They belong to one user in one project. */
export type KeptReadings = Pick<MeasurementItemRecord, 'measurementRecords' | 'designValues' | 'files' | 'isOk'>;

/**
 * The key for the readings of an item in a bill or review. It stays the same when an offline bill gets its server id.
 */
export const readingsKey = (billId: Id, itemId: Id, isReview = false): string =>
  `${formKey.current()}_measurement_${idBeforeSending(MEASUREMENT, billId)}_${isReview ? 'review_' : ''}${itemId}`;

const unsaved = makeShared<ReadonlySet<string>>();

const markUnsaved = (key: string, isKept: boolean) => {
  if (Boolean(unsaved.get()?.has(key)) === isKept) return;
  const after = new Set(unsaved.get());
  if (isKept) after.add(key);
  else after.delete(key);
  unsaved.set(after);
};

export const loadReadings = (key: string): Promise<KeptReadings | null> => getRecord<KeptReadings>(key);

export const keepReadings = (key: string, readings: KeptReadings): Promise<void> => {
  markUnsaved(key, true);
  return setRecord(key, readings);
};

export const dropReadings = (key: string): Promise<void> => {
  markUnsaved(key, false);
  return removeRecord(key);
};

const keysOf = (billId: Id, { itemId }: Pick<MeasurementItemRecord, 'itemId'>) => [
  readingsKey(billId, itemId),
  readingsKey(billId, itemId, true),
];

/**
 * Call this before a bill is submitted or deleted, and the result afterwards, to delete its unsaved readings. Another
 * user, who may have readings of the same bill, may have logged in meanwhile.
 */
export const readingsRemover = (billId: Id, items: readonly MeasurementItemRecord[] = []) => {
  const keys = items.flatMap((item) => keysOf(billId, item));
  return (): void => {
    Promise.all(keys.map(dropReadings)).catch((error) => logError('kept readings', error));
  };
};

/**
 * Unsaved readings could change the result, so the user has to save or discard them first. Returns whether there are
 * any, and tells the user. During a review, those of the first measurement don't count: it was submitted on another
 * device, so they can no longer be opened.
 */
export async function hasUnsaved(
  billId: Id,
  items: readonly MeasurementItemRecord[] = [],
  isReview = false,
): Promise<boolean> {
  for (const { itemId, itemName = '' } of items) {
    if (!(await loadReadings(readingsKey(billId, itemId, isReview)))) continue;
    Toast.info(`${itemName} ${t('有未保存的测量数据')}`.trim(), 2);
    return true;
  }
  return false;
}

/** Returns the keys of items with unsaved readings, including those from before a restart of the client. */
export function useUnsaved(keys: readonly string[]): ReadonlySet<string> | undefined {
  const names = keys.join('\n');
  useEffect(() => {
    for (const key of names.split('\n').filter(Boolean)) {
      getItem(key).then(
        (text) => text !== null && markUnsaved(key, true),
        (error) => logError('kept readings', error),
      );
    }
  }, [names]);
  return unsaved.use();
}
