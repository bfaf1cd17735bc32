import { useMemo, useState } from 'react';
import { idOf } from './useRecords';

interface Ticks<T> {
  keys: ReadonlySet<string>;
  has: (record: T) => boolean;
  toggle: (record: T) => void;
  /** Ticks exactly these records. */
  set: (records: readonly T[]) => void;
}

/** The records that the user has ticked. Stored by key, so that a reload does not lose them. */
export function useTicks<T>(keyOf: (record: T) => string = idOf): Ticks<T> {
  const [keys, setKeys] = useState<ReadonlySet<string>>(new Set());
  return useMemo(
    () => ({
      keys,
      has: (record) => keys.has(keyOf(record)),
      toggle: (record) =>
        setKeys((before) => {
          const after = new Set(before);
          if (!after.delete(keyOf(record))) after.add(keyOf(record));
          return after;
        }),
      set: (records) => setKeys(new Set(records.map(keyOf))),
    }),
    [keys, keyOf],
  );
}
