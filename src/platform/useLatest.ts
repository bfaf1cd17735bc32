import { type RefObject, useLayoutEffect, useRef } from 'react';

/**
 * A ref to the latest value, for listeners, timers and responses that outlive a render. React's own `useEffectEvent`
 * keeps the first value inside `memo`.
 */
export function useLatest<Value>(value: Value): RefObject<Value> {
  const latest = useRef(value);
  useLayoutEffect(() => {
    latest.current = value;
  });
  return latest;
}
