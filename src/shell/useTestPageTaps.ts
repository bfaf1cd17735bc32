import { useEffect, useRef } from 'react';
import { storage } from '#/core/session';

/**
 * Opens the test page after enough taps. The first tap starts a time span, and the page opens at its end. Returns the
 * handler for the taps.
 */
export const useTestPageTaps = (taps: number, milliseconds: number): (() => void) => {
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
