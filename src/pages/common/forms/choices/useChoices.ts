import { useCallback, useEffect, useRef, useState } from 'react';
import { logError } from '#/core/log';

export interface Choices<Item> {
  list: readonly Item[];
  /** "given" lists come from the form. */
  state: 'given' | 'loading' | 'loaded' | 'failed';
  /** Loads again. */
  load: () => void;
}

/** The list that a row chooses from: the form's own, or what a request answers once the row is there. */
export function useChoices<Item>(
  given: readonly Item[],
  request: (() => Promise<readonly Item[]>) | undefined,
): Choices<Item> {
  const [loaded, setLoaded] = useState<Omit<Choices<Item>, 'load'>>({ list: [], state: 'loading' });
  const latest = useRef(request);
  const loads = useRef(0);
  const isLoading = !!request;

  const load = useCallback(() => {
    loads.current += 1;
    const number = loads.current;
    const answer = (state: 'loaded' | 'failed', list: readonly Item[]) => {
      if (number === loads.current) setLoaded({ state, list });
    };
    setLoaded({ list: [], state: 'loading' });
    latest.current?.().then(
      (list) => answer('loaded', list),
      (error: unknown) => {
        logError('choices of a form', error);
        answer('failed', []);
      },
    );
  }, []);
  useEffect(() => {
    if (!isLoading) return;
    load();
    return () => {
      loads.current += 1;
    };
  }, [isLoading, load]);

  return isLoading ? { ...loaded, load } : { list: given, state: 'given', load };
}
