import { useCallback, useRef } from 'react';
import { type MaybeNavigator, storage } from '#/core/session';

/** Closes a picker, with an answer or without. Only once, since it can still be pressed while it leaves the screen. */
export function useClosing(navigation: MaybeNavigator, key: string) {
  const isClosed = useRef(false);
  return useCallback(
    (answer?: () => void) => {
      if (isClosed.current) return;
      isClosed.current = true;
      storage.goBack(navigation, key);
      answer?.();
    },
    [navigation, key],
  );
}
