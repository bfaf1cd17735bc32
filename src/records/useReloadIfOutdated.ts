import { useEffect } from 'react';
import { useLatest } from '#/platform/useLatest';

/**
 * Reloads the list when the user leaves a record whose state differs from the one on its card, because others have
 * changed the record meanwhile.
 */
export function useReloadIfOutdated(listed: unknown, now: unknown, changed: () => void): void {
  const latest = useLatest({ listed, now, changed });
  useEffect(
    () => () => {
      const last = latest.current;
      if (last.listed !== undefined && last.now !== undefined && last.listed !== last.now) last.changed();
    },
    [],
  );
}
