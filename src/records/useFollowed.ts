import { useEffect } from 'react';
import { on } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import { FOLLOWED, type Notice } from '#/services/bills/notices';

/** Calls `hear` once something has followed from the record that a page is about, tied to it already or not. */
export function useFollowed(fits: (notice: Notice) => boolean, hear: () => void): void {
  const latest = useLatest({ fits, hear });
  useEffect(() => on(FOLLOWED, (notice) => latest.current.fits(notice) && latest.current.hear()), []);
}
