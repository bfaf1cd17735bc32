import { useRef, useState } from 'react';
import { logError } from '#/core/log';
import { emit } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import { byPlace, DOTS_CHANGED, placeOfDot } from './dots';
import type { Dot } from './kinds';

interface Source {
  load: () => Promise<Dot[]>;
  /** What only the device knows of shows whatever the server says. */
  loadWaiting?: () => Promise<Dot[]>;
  /** Gives them the form in which the viewer draws them. */
  toShown: (dots: Dot[]) => Promise<object[]> | object[];
  call: (name: string, ...args: unknown[]) => void;
  /** Lists of the records at one place follow this page. */
  isFollowed?: boolean;
}

/** The records on a file. Of several loads the newest counts, and one that fails leaves what the server said before. */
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
    /** Else a file without records looks the same as one whose records are missing. */
    hasFailed,
    all: () => dots.current,
    /** All that lie where a dot lies; a record that waits to be sent stands for itself. */
    besides: (dot: Dot) =>
      dot.isWaiting ? [dot] : (byPlace(dots.current.filter((one) => !one.isWaiting))[placeOfDot(dot) ?? ''] ?? []),
  };
}
