import { useCallback, useRef } from 'react';
import { type MaybeNavigator, storage } from '#/core/session';

/**
 * Closes a picker, with or without an answer. Works only once, since the user can still tap while the page slides out.
 */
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
