import { useCallback, useEffect, useRef } from 'react';

/** Tells whether the view is still there: what is found late must not act on what has come after it. */
export function useIsOpen(): () => boolean {
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);
  return useCallback(() => isOpen.current, []);
}
