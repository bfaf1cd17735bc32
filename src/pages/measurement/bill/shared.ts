import { useSyncExternalStore } from 'react';

/** What the pages of a bill share: each shows at once what another one has loaded or saved. */
export function makeShared<Value>() {
  let current: Value | undefined;
  const listeners = new Set<() => void>();
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  };
  const get = () => current;
  return {
    get,
    set: (value: Value | undefined) => {
      current = value;
      for (const listener of [...listeners]) listener();
    },
    use: () => useSyncExternalStore(subscribe, get),
  };
}
