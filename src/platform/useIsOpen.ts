import { useCallback, useEffect, useRef } from 'react';

/** Returns whether the component is still mounted. Late results must not act on a page that was opened since. */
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
