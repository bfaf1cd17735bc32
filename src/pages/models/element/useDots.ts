import { useRef, useState } from 'react';
import { logError } from '#/core/log';
import { emit } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import { byPlace, DOTS_CHANGED, placeOfDot } from './dots';
import type { Dot } from './kinds';

interface Source {
  load: () => Promise<Dot[]>;
  /** Loads unsent records. They are shown even if the server cannot be reached. */
  loadWaiting?: () => Promise<Dot[]>;
  /** Converts the dots for the viewer. */
  toShown: (dots: Dot[]) => Promise<object[]> | object[];
  call: (name: string, ...args: unknown[]) => void;
  /** Whether to update open lists of the records at one place. */
  isFollowed?: boolean;
}

/** The records on a file. Only the newest of several loads counts, and a failed one keeps the server's last records. */
export function useDots(source: Source) {
  const latest = useLatest(source);
  const loads = useRef(0);
  const known = useRef<Dot[]>([]);
  const dots = useRef<Dot[]>([]);
  const [hasFailed, setFailed] = useState(false);

  const show = async (): Promise<void> => {
    loads.current += 1;
    const load = loads.current;
    let hasAnswer = true;
    const fail = (error: unknown) => {
      logError('records on a drawing or model', error);
      hasAnswer = false;
    };
    try {
      const [answer, waiting = []] = await Promise.all([
        latest.current.load().catch(fail),
        latest.current.loadWaiting?.(),
      ]);
      const found = [...(answer ?? known.current), ...waiting];
      const shown = await latest.current.toShown(found);
      if (load !== loads.current) return;
      if (answer || waiting.length) {
        known.current = answer ?? known.current;
        dots.current = found;
        latest.current.call('loadCircleItems', JSON.stringify(shown));
        if (latest.current.isFollowed) emit(DOTS_CHANGED, { historyMap: byPlace(found) });
      }
    } catch (error) {
      fail(error);
    }
    if (load === loads.current) setFailed(!hasAnswer);
  };
  return {
    show,
    /** Without this, a failed load would look like a file without records. */
    hasFailed,
    all: () => dots.current,
    /** All records at the place of a dot. An unsent record is returned alone. */
    besides: (dot: Dot) =>
      dot.isWaiting ? [dot] : (byPlace(dots.current.filter((one) => !one.isWaiting))[placeOfDot(dot) ?? ''] ?? []),
  };
}
