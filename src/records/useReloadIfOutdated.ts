import { useEffect } from 'react';
import { useLatest } from '#/platform/useLatest';
import { isDeleted } from '#/transport/RequestError';

/**
 * Reloads the list when the user leaves a record whose state differs from the one on its card, because others have
 * changed the record meanwhile. Also if they have deleted it, according to the `error` of its page.
 */
export function useReloadIfOutdated(listed: unknown, now: unknown, error: unknown, changed: () => void): void {
  const isOther = listed !== undefined && now !== undefined && listed !== now;
  const latest = useLatest({ isOutdated: isOther || isDeleted(error), changed });
  useEffect(
    () => () => {
      const { isOutdated, changed: reload } = latest.current;
      if (isOutdated) reload();
    },
    [],
  );
}
