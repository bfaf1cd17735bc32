import { useCallback, useEffect, useRef, useState } from 'react';
import { logError } from '#/core/log';
import { useLatest } from '#/platform/useLatest';

export type Counts = Record<string, number>;

/**
 * The number of records in each state. If several lists reload together, the counts are requested once. After a
 * failure, the previous counts stay.
 */
export function useCounts(load: (() => Promise<Counts | undefined>) | undefined): [Counts, () => void] {
  const [counts, setCounts] = useState<Counts>({});
  const latest = useLatest(load);
  const asked = useRef({ loads: 0, soon: false });

  const ask = useCallback(async () => {
    asked.current.soon = false;
    asked.current.loads += 1;
    const mine = asked.current.loads;
    try {
      const answer = await latest.current?.();
      if (answer && mine === asked.current.loads) setCounts(answer);
    } catch (error) {
      logError('counts of a list', error);
    }
  }, []);
  const refresh = useCallback(() => {
    if (asked.current.soon) return;
    asked.current.soon = true;
    queueMicrotask(ask);
  }, [ask]);
  useEffect(
    () => () => {
      asked.current.loads += 1;
    },
    [],
  );
  return [counts, refresh];
}
