/** What becomes of a row whose record is being sent on, once that is known. */
export interface KeptRow {
  /** The record stays where it is with these changes, until its list loads again. */
  show: (changes: object) => void;
  /** Nothing has changed after all. */
  release: () => void;
}

type Keep = (record: unknown) => KeptRow | undefined;

const lists = new Set<Keep>();

export const onKeepRow = (keep: Keep): (() => void) => {
  lists.add(keep);
  return () => void lists.delete(keep);
};

/**
 * Keeps the card that somebody has just pressed: one that vanished would draw the buttons of the next card under his
 * thumb. `record` is the one that the list has handed to the card.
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
