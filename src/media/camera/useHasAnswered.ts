import { type RefObject, useEffect, useRef } from 'react';
import { useLatest } from '#/platform/useLatest';

/** Becomes true when the page has called back with a result. If it closes before, `onCancel` is called. */
export function useHasAnswered(onCancel?: () => void): RefObject<boolean> {
  const answered = useRef(false);
  const cancel = useLatest(onCancel);
  useEffect(
    () => () => {
      if (!answered.current) cancel.current?.();
    },
    [],
  );
  return answered;
}
