import { useRef } from 'react';

/** Wraps a task so that further calls do nothing while it is running. */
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
