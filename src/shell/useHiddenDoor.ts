import { useEffect, useRef } from 'react';
import { storage } from '#/core/session';

/**
 * Opens the page for trials after enough taps. The first tap begins a span of time, and the page opens when it is over.
 * Returns what a tap does.
 */
export const useHiddenDoor = (taps: number, milliseconds: number): (() => void) => {
  const count = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);
  return () => {
    count.current += 1;
    timer.current ??= setTimeout(() => {
      const isEnough = count.current >= taps;
      count.current = 0;
      timer.current = undefined;
      if (isEnough) storage.pushNext(null, 'PortalDemoPage');
    }, milliseconds);
  };
};
