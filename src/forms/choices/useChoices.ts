import { use, useEffect, useRef, useState } from 'react';
import { logError } from '#/core/log';
import { InOwnProject } from '#/platform/inOwnProject';
import { useLatest } from '#/platform/useLatest';
import { useReconnects } from '#/platform/useReconnects';
import { markRepliesStale } from '#/transport/responseCache';

export interface Choices<Item> {
  list: readonly Item[];
  /** "given" means that the form supplied the list. */
  state: 'given' | 'loading' | 'loaded' | 'failed';
}

/** Load functions of lists that are empty or failed to load. */
const lacking = new Set<() => void>();

/** Reloads all lists that are empty or failed to load, since they usually have the same cause. */
export const loadMissingChoices = (): void => {
  // Cached replies don't contain what others have added since.
  markRepliesStale();
  for (const load of [...lacking]) load();
};

/** The entries of a row: the form's own list, or the result of a request. */
export function useChoices<Item>(
  given: readonly Item[],
  request: (() => Promise<readonly Item[]>) | undefined,
): Choices<Item> {
  const [loaded, setLoaded] = useState<Choices<Item>>({ list: [], state: 'loading' });
  const latest = useRef(request);
  const isLoading = !!request;
  const isInOwnProject = use(InOwnProject);
  const isHere = useLatest(isInOwnProject);

  useEffect(() => {
    if (!isLoading) return;
    let isShown = true;
    const load = async () => {
      lacking.delete(load);
      setLoaded({ list: [], state: 'loading' });
      try {
        // The request would return the entries of the project that is open above the form.
        if (!isHere.current) throw new Error('another project is open');
        const list = (await latest.current?.()) ?? [];
        if (!isShown) return;
        if (!list.length) lacking.add(load);
        setLoaded({ state: 'loaded', list });
      } catch (error) {
        logError('choices of a form', error);
        if (!isShown) return;
        lacking.add(load);
        setLoaded({ state: 'failed', list: [] });
      }
    };
    void load();
    return () => {
      isShown = false;
      lacking.delete(load);
    };
  }, [isLoading]);

  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: retried when the network or the form's project is back
  useEffect(() => {
    if (isInOwnProject && loaded.state === 'failed') loadMissingChoices();
  }, [reconnects, isInOwnProject]);

  return isLoading ? loaded : { list: given, state: 'given' };
}
