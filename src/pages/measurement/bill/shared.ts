import { useSyncExternalStore } from 'react';
import { formKey } from '#/platform/storage/interruptedForm';

/** What the pages share: each shows at once what another one has loaded or saved. The next user begins with nothing. */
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
