import { type RefObject, useLayoutEffect, useRef, useState } from 'react';

/**
 * What a field shows: the value that its form gives, or what the user has chosen since. A form that does not give the
 * choice back is listened to again as soon as it gives another value. The last result holds the value also between two
 * drawings, when several changes come at once.
 */
export function useShown<Value>(given: Value): [Value, (value: Value) => void, Readonly<RefObject<Value>>] {
  const key = JSON.stringify(given) ?? '';
  const [own, setOwn] = useState<{ key: string; value: Value }>();
  if (own && own.key !== key) setOwn(undefined);
  const shown = own?.key === key ? own.value : given;
  const latest = useRef(shown);
  useLayoutEffect(() => {
    latest.current = shown;
  });
  const setShown = (value: Value) => {
    latest.current = value;
    setOwn({ key, value });
  };
  return [shown, setShown, latest];
}
