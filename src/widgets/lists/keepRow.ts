import { useEffect, useState } from 'react';

/** Controls a row whose record is being sent on, once the result is known. */
export interface KeptRow {
  /** Keeps the row in place with these changes, until its list is reloaded. */
  show: (changes: object) => void;
  /** Call this if the record has not changed after all. */
  release: () => void;
}

type Keep = (record: unknown) => KeptRow | undefined;

const lists = new Set<Keep>();

export const onKeepRow = (keep: Keep): (() => void) => {
  lists.add(keep);
  return () => void lists.delete(keep);
};

/**
 * Keeps the card that the user has just tapped. If it disappeared, the buttons of the next card would move under the
 * user's thumb. `record` must be the object that the list has passed to the card.
 */
export const keepRow = (record: unknown): KeptRow => {
  const rows = [...lists].flatMap((keep) => keep(record) ?? []);
  return {
    show: (changes) => {
      for (const row of rows) row.show(changes);
    },
    release: () => {
      for (const row of rows) row.release();
    },
  };
};

/** Keeps the card while a page about its record is open, which can then show its changes on the card. */
export function useKeptRow(record: unknown): KeptRow {
  const [row] = useState(() => keepRow(record));
  useEffect(() => row.release, [row]);
  return row;
}
