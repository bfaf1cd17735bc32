import { useEffect } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { formKey } from '#/platform/interruptedForm';
import { getRecord, removeRecord, setRecord } from '#/platform/keptRecord';
import { getItem } from '#/platform/keyValue';
import type { MeasurementItemRecord } from '#/services/measurement';
import { makeShared } from '../bill/shared';

/** What was typed for an item and is not saved yet. It belongs to one person in one project. */
export type KeptReadings = Pick<MeasurementItemRecord, 'measurementRecords' | 'designValues' | 'files' | 'isOk'>;

/** Names an item of a bill, or of its review. */
export const readingsKey = (billId: Id, itemId: Id, isReview = false): string =>
  `${formKey.current()}_measurement_${billId}_${isReview ? 'review_' : ''}${itemId}`;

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

/** Nobody will go on with these items: the bill is submitted or gone. */
export const forgetReadings = (billId: Id, items: readonly { itemId: Id }[] = []): void => {
  const keys = items.flatMap(({ itemId }) => [readingsKey(billId, itemId), readingsKey(billId, itemId, true)]);
  Promise.all(keys.map(dropReadings)).catch((error) => logError('kept readings', error));
};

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
