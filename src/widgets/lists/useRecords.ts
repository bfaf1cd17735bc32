import { use, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type AnyTopic, useReload } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import { useReconnects, useReturns } from '../media/useReconnects';
import { InSight } from '../tabs/inSight';
import { onKeepRow } from './keepRow';
import { isOffNetwork, type RecordAnswer, RecordLoader, type RecordState } from './RecordLoader';

export interface RecordsOptions<T, Query> {
  load: (page: number, query: Query) => Promise<RecordAnswer<T>> | RecordAnswer<T>;
  /** What is asked for, such as a filter record. Other values empty the list and load it anew. */
  query: Query;
  /** Events after which the records may have changed. */
  reloadOn?: readonly AnyTopic[];
  /** Reloads when it changes. */
  marker?: unknown;
  /** Runs with every load of the first page, for counts that stand beside the list. */
  onReload?: () => void;
  keyOf?: (record: T) => string;
}

export interface Records<T> extends RecordState<T> {
  keyOf: (record: T) => string;
  loadMore: () => void;
  /** Begins anew while the rows stay in sight; nothing while a load runs. */
  reload: () => void;
  /** Repeats the load that failed. */
  retry: () => void;
}

/** Some records have no id of their own: then all that they say tells them apart. */
export const idOf = (record: unknown): string => String(Object(record).id ?? JSON.stringify(record));
const none: readonly AnyTopic[] = [];
const nothingYet = { records: [], page: 0, hasMore: false, loading: 0 };

/** The records of a list, from a request or any other function, whole or page by page. */
export function useRecords<T, Query>(options: RecordsOptions<T, Query>): Records<T> {
  const { reloadOn = none, marker, keyOf = idOf } = options;
  const latest = useLatest(options);
  // On a tab out of sight the list waits with loading until it is seen again.
  const isInSight = use(InSight);
  const isSeen = useLatest(isInSight);

  const load = useCallback((page: number) => {
    if (page === 0) latest.current.onReload?.();
    return latest.current.load(page, latest.current.query);
  }, []);
  /** What the rows answer, which may be an earlier question than the one that is asked now. */
  const asked = useRef('');
  const [state, setState] = useState<RecordState<T> & { asked?: string }>(nothingYet);
  const [loader] = useState(
    () => new RecordLoader<T>({ load, keyOf }, (next) => setState({ ...next, asked: asked.current })),
  );

  /** What has to be loaded once the list is seen: its rows again, or others. */
  const waiting = useRef<'same' | 'other'>(undefined);
  const catchUp = useCallback(() => {
    if (!waiting.current || !isSeen.current) return;
    const keep = waiting.current === 'same';
    waiting.current = undefined;
    asked.current = JSON.stringify(latest.current.query);
    void loader.start(keep);
  }, [loader]);
  const reloadSoon = useCallback(() => {
    waiting.current ??= 'same';
    catchUp();
  }, [catchUp]);

  const query = JSON.stringify(options.query);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the query is compared by its text
  useEffect(() => {
    waiting.current = 'other';
    catchUp();
  }, [catchUp, query]);
  const shownMarker = useRef(marker);
  useEffect(() => {
    if (shownMarker.current === marker) return;
    shownMarker.current = marker;
    reloadSoon();
  }, [marker, reloadSoon]);
  useReload(reloadOn, reloadSoon);
  // Whoever comes back to a list sees what others have changed meanwhile.
  const wasInSight = useRef(isInSight);
  useEffect(() => {
    if (isInSight && !wasInSight.current) reloadSoon();
    wasInSight.current = isInSight;
  }, [isInSight, reloadSoon]);
  const reconnects = useReconnects();
  const returns = useReturns();
  const knownReturns = useRef(returns);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only a network that has come back is worth another try
  useEffect(() => {
    const hasReturned = knownReturns.current !== returns;
    knownReturns.current = returns;
    // Until then the device may have shown only what it has, also before a page that it lacked.
    if (hasReturned) reloadSoon();
    else if (isOffNetwork(loader.state.error)) void loader.retry();
  }, [loader, reconnects, returns, reloadSoon]);
  useEffect(() => onKeepRow((record) => loader.keep(record as T)), [loader]);
  useEffect(() => () => loader.stop(), [loader]);

  return useMemo(
    () => ({
      ...(state.asked === query ? state : nothingYet),
      keyOf,
      loadMore: () => void loader.loadMore(),
      reload: () => {
        if (loader.state.loading === undefined) void loader.start(true);
      },
      retry: () => void loader.retry(),
    }),
    [state, query, loader, keyOf],
  );
}
