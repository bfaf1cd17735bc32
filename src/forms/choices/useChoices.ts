import { useEffect, useRef, useState } from 'react';
import { logError } from '#/core/log';
import { useReconnects } from '#/widgets/media/useReconnects';

export interface Choices<Item> {
  list: readonly Item[];
  /** "given" lists come from the form. */
  state: 'given' | 'loading' | 'loaded' | 'failed';
}

const failed = new Set<() => void>();

/** Loads all lists again that could not be loaded: mostly they failed for the same reason. */
export const loadFailedChoices = (): void => {
  for (const load of [...failed]) load();
};

/** The list that a row chooses from: the form's own, or what a request answers once the row is there. */
export function useChoices<Item>(
  given: readonly Item[],
  request: (() => Promise<readonly Item[]>) | undefined,
): Choices<Item> {
  const [loaded, setLoaded] = useState<Choices<Item>>({ list: [], state: 'loading' });
  const latest = useRef(request);
  const isLoading = !!request;

  useEffect(() => {
    if (!isLoading) return;
    let isShown = true;
    const load = () => {
      failed.delete(load);
      setLoaded({ list: [], state: 'loading' });
      latest.current?.().then(
        (list) => isShown && setLoaded({ state: 'loaded', list }),
        (error: unknown) => {
          logError('choices of a form', error);
          if (!isShown) return;
          failed.add(load);
          setLoaded({ state: 'failed', list: [] });
        },
      );
    };
    load();
    return () => {
      isShown = false;
      failed.delete(load);
    };
  }, [isLoading]);

  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: tried again once the network is back
  useEffect(() => {
    if (loaded.state === 'failed') loadFailedChoices();
  }, [reconnects]);

  return isLoading ? loaded : { list: given, state: 'given' };
}
