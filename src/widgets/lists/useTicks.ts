import { useMemo, useState } from 'react';
import { idOf } from './useRecords';

interface Ticks<T> {
  keys: ReadonlySet<string>;
  has: (record: T) => boolean;
  toggle: (record: T) => void;
  /** Ticks these and no others. */
  set: (records: readonly T[]) => void;
}

/** Which records the user has ticked, kept beside them, so that loading them again loses no tick. */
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
