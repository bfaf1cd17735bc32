/*
 * Keeps the progress of one transfer up to date by listening to the events of all transfers and
 * picking those with its key.
 */
import { useEffect, useState } from 'react';
import type { FileTaskItem } from '#/offline/documentTransfers';
import { on } from '#/platform/events';

/** The progress of a transfer: transferred bytes and total bytes. */
export function useProgress({ randomKey, progress, size }: FileTaskItem): { progress: number; total: number } {
  // The item supplies only the first values. Later ones come from events.
  const [state, setState] = useState({ progress, total: size });
  useEffect(
    () =>
      on('transProcessView', (key, _phase, done, total) => {
        // Events without a known total are skipped, so the last usable numbers stay.
        if (key === randomKey && total > 0) setState({ progress: done, total });
      }),
    [randomKey],
  );
  return state;
}
