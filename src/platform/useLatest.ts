import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * The newest of what each drawing brings anew, for listeners, timers and answers that outlive it. React's own
 * `useEffectEvent` keeps to the first one inside `memo`.
 */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
