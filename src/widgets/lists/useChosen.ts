import { useState } from 'react';
import type { Records } from './useRecords';

/**
 * The record that a page shows: the first one until the user chooses another. It stays selected when newer ones come
 * before it.
 */
export function useChosen<T>({ records, keyOf }: Pick<Records<T>, 'records' | 'keyOf'>, given?: T) {
  const [chosen, choose] = useState(given && keyOf(given));
  const shown = records.find((one) => keyOf(one) === chosen) ?? records[0];
  if (shown && keyOf(shown) !== chosen) choose(keyOf(shown));
  return [shown, (one: T) => choose(keyOf(one))] as const;
}
