import { useEffect } from 'react';
import { on } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import { FOLLOWED, type Notice } from '#/services/bills/notices';

/** Calls `onFollowed` when a new record was created from the record of this page, even if the two are not linked yet. */
export function useFollowUpRecord(fits: (notice: Notice) => boolean, onFollowed: () => void): void {
  const latest = useLatest({ fits, onFollowed });
  useEffect(() => on(FOLLOWED, (notice) => latest.current.fits(notice) && latest.current.onFollowed()), []);
}
