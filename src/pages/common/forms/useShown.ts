import { useState } from 'react';

/**
 * What a field shows: the value that its form gives, or what the user has chosen since. A form that does not give the
 * choice back is listened to again as soon as it gives another value.
 */
export function useShown<Value>(given: Value): [Value, (value: Value) => void] {
  const key = JSON.stringify(given) ?? '';
  const [own, setOwn] = useState<{ key: string; value: Value }>();
  if (own && own.key !== key) setOwn(undefined);
  return [own?.key === key ? own.value : given, (value) => setOwn({ key, value })];
}
