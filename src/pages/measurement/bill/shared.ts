import { useSyncExternalStore } from 'react';
import { formKey } from '#/platform/storage/interruptedForm';

/** A value that several pages share, so that each shows changes of the others at once. It is reset for another user. */
export function makeShared<Value>() {
  let current: Value | undefined;
  let owner = '';
  const listeners = new Set<() => void>();
  const subscribe = (listener: () => void) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  };
  const get = () => (owner === formKey.current() ? current : undefined);
  return {
    get,
    set: (value: Value | undefined) => {
      current = value;
      owner = formKey.current();
      for (const listener of [...listeners]) listener();
    },
    use: () => useSyncExternalStore(subscribe, get),
  };
}
