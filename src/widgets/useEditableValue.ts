import { type RefObject, useState } from 'react';
import { useLatest } from '#/platform/useLatest';

/**
 * A value that the user can change until its owner passes another one. The ref always contains the latest value, even
 * if it changes several times before the next render.
 */
export function useEditableValue<Value>(given: Value): [Value, (value: Value) => void, Readonly<RefObject<Value>>] {
  const key = JSON.stringify(given) ?? '';
  const [own, setOwn] = useState<{ key: string; value: Value }>();
  if (own && own.key !== key) setOwn(undefined);
  const shown = own?.key === key ? own.value : given;
  const latest = useLatest(shown);
  const setShown = (value: Value) => {
    latest.current = value;
    setOwn({ key, value });
  };
  return [shown, setShown, latest];
}
