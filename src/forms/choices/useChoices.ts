import { useEffect, useRef, useState } from 'react';
import { logError } from '#/core/log';
import { renewReplies } from '#/transport/responseCache';
import { useReconnects } from '#/widgets/media/useReconnects';

export interface Choices<Item> {
  list: readonly Item[];
  /** "given" lists come from the form. */
  state: 'given' | 'loading' | 'loaded' | 'failed';
}

/** Of the lists that could not be loaded, or came empty: somebody may have filled them meanwhile. */
const lacking = new Set<() => void>();

/** Loads all lists again that have nothing to offer: mostly they lack it for the same reason. */
export const loadMissingChoices = (): void => {
  // A stored reply knows nothing of what others have added since.
  renewReplies();
  for (const load of [...lacking]) load();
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
    const load = async () => {
      lacking.delete(load);
      setLoaded({ list: [], state: 'loading' });
      try {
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
  // biome-ignore lint/correctness/useExhaustiveDependencies: tried again once the network is back
  useEffect(() => {
    if (loaded.state === 'failed') loadMissingChoices();
  }, [reconnects]);

  return isLoading ? loaded : { list: given, state: 'given' };
}
