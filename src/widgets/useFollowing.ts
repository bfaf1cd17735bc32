import { useState } from 'react';

/** A value that the user may change, until its owner gives another one. */
export function useFollowing<T>(given: T): [value: T, change: (value: T) => void] {
  const [value, setValue] = useState(given);
  const [last, setLast] = useState(given);
  if (last === given) return [value, setValue];
  setLast(given);
  setValue(given);
  return [given, setValue];
}
