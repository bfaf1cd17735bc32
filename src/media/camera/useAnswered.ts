import { type RefObject, useEffect, useRef } from 'react';
import { useLatest } from '#/platform/useLatest';

/** Whether a page has given its opener what he wanted; `onCancel` tells him when it closes without that. */
export function useAnswered(onCancel?: () => void): RefObject<boolean> {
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
