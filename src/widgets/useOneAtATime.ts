import { useRef } from 'react';

/** Makes of a task one that does nothing while it is still under way, however often it is asked for. */
export function useOneAtATime<Args extends unknown[], Answer>(
  task: (...args: Args) => Promise<Answer>,
): (...args: Args) => Promise<Answer | undefined> {
  const isBusy = useRef(false);
  return async (...args) => {
    if (isBusy.current) return undefined;
    isBusy.current = true;
    try {
      return await task(...args);
    } finally {
      isBusy.current = false;
    }
  };
}
