import { useState } from 'react';

/** A value that the user may change, until its owner gives another one. */
export function useFollowing<T>(given: T): [value: T, change: (value: T) => void] {
  const [state, setState] = useState({ given, value: given });
  return [state.given === given ? state.value : given, (value) => setState({ given, value })];
}
