import { type RefObject, useEffect, useRef } from 'react';
import { useLatest } from '#/platform/useLatest';

/**
 * Set this to true when the page calls back with a result. If the page closes before, `onCancel` is called, and it
 * becomes true, too.
 */
export function useHasAnswered(onCancel?: () => void): RefObject<boolean> {
  const answered = useRef(false);
  const cancel = useLatest(onCancel);
  useEffect(
    () => () => {
      if (answered.current) return;
      answered.current = true;
      cancel.current?.();
    },
    [],
  );
  return answered;
}
