import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { formKey } from '#/platform/interruptedForm';
import { getItem, removeItem, setItem } from '#/platform/keyValue';
import type { MeasurementItemRecord } from '#/services/measurement';

/** What was typed for an item and is not saved yet. It belongs to one person in one project. */
export type KeptReadings = Pick<MeasurementItemRecord, 'measurementRecords' | 'designValues' | 'files' | 'isOk'>;

/** Names an item of a bill, or of its review. */
export const readingsKey = (billId: Id, itemId: Id, isReview = false): string =>
  `${formKey.current()}_measurement_${billId}_${isReview ? 'review_' : ''}${itemId}`;

export const loadReadings = async (key: string): Promise<KeptReadings | undefined> => {
  const text = await getItem(key);
  return text === null ? undefined : (JSON.parse(text) as KeptReadings);
};

export const keepReadings = (key: string, readings: KeptReadings): Promise<void> =>
  setItem(key, JSON.stringify(readings));

export const dropReadings = (key: string): Promise<void> => removeItem(key);

/** Nobody will go on with these items: the bill is submitted or gone. */
export const forgetReadings = (billId: Id, items: readonly { itemId: Id }[] = []): void => {
  const keys = items.flatMap(({ itemId }) => [readingsKey(billId, itemId), readingsKey(billId, itemId, true)]);
  Promise.all(keys.map(dropReadings)).catch((error) => logError('kept readings', error));
};
