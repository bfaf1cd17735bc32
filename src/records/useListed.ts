import { useEffect } from 'react';
import { useLatest } from '#/platform/useLatest';

/**
 * The card from which a page was opened says the same as the page has said: whoever leaves a record that others have
 * moved on meanwhile finds its list loaded anew.
 */
export function useListed(listed: unknown, now: unknown, changed: () => void): void {
  const latest = useLatest({ listed, now, changed });
  useEffect(
    () => () => {
      const last = latest.current;
      if (last.listed !== undefined && last.now !== undefined && last.listed !== last.now) last.changed();
    },
    [],
  );
}
