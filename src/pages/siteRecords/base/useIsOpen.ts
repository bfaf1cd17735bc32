import { useCallback, useEffect, useRef } from 'react';

/** Tells whether the page is still open: what is found late about somebody must not show over what came after it. */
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
