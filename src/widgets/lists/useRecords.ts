import { use, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type AnyTopic, useReload } from '#/platform/events';
import { useLatest } from '#/platform/useLatest';
import { useNetworkReturns, useReconnects } from '../../platform/useReconnects';
import { InSight } from '../tabs/inSight';
import { InOwnProject } from './inOwnProject';
import { onKeepRow } from './keepRow';
import { PageReady } from './pageReady';
import { isOffNetwork, type RecordAnswer, RecordLoader, type RecordState } from './RecordLoader';

export interface RecordsOptions<T, Query> {
  load: (page: number, query: Query) => Promise<RecordAnswer<T>> | RecordAnswer<T>;
  /** The query, for example the values of a filter. A change clears the list and loads it again. */
  query: Query;
  /** Events after which the list reloads. */
  reloadOn?: readonly AnyTopic[];
  /** The list reloads when this value changes. */
  marker?: unknown;
  /** Called at each load of the first page, for counts that are shown beside the list. */
  onReload?: () => void;
  keyOf?: (record: T) => string;
}

export interface Records<T> extends RecordState<T> {
  keyOf: (record: T) => string;
  loadMore: () => void;
  /** Loads the list again and keeps the rows meanwhile. Does nothing while a load is running. */
  reload: () => void;
  /** Repeats the load that failed. */
  retry: () => void;
}

/** Records without an id are identified by their whole content. */
export const idOf = (record: unknown): string => String(Object(record).id ?? JSON.stringify(record));
const none: readonly AnyTopic[] = [];
const nothingYet = { records: [], page: 0, hasMore: false, loading: 0 };

/** The records of a list, from a request or any other function, all at once or page by page. */
export function useRecords<T, Query>(options: RecordsOptions<T, Query>): Records<T> {
  const { reloadOn = none, marker, keyOf = idOf } = options;
  const latest = useLatest(options);
  // In a hidden tab or below a page of another project, the list loads only when it becomes visible.
  const isTabShown = use(InSight);
  const isOwnProject = use(InOwnProject);
  const isInSight = isTabShown && isOwnProject;
  const isSeen = useLatest(isInSight);

  const ready = useLatest(use(PageReady));
  const load = useCallback((page: number) => {
    if (page === 0) latest.current.onReload?.();
    const answer = latest.current.load(page, latest.current.query);
    const waiting = ready.current();
    return waiting ? Promise.all([answer, waiting]).then(([found]) => found) : answer;
  }, []);
  /** The query to which the current rows belong. It may be older than the current query. */
  const asked = useRef('');
  const [state, setState] = useState<RecordState<T> & { asked?: string }>(nothingYet);
  const [loader] = useState(
    () => new RecordLoader<T>({ load, keyOf }, (next) => setState({ ...next, asked: asked.current })),
  );

  /** What to load when the list becomes visible: the same rows again, or those of another query. */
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

  // The other project may be part of the query, but must not clear the list.
  const query = isOwnProject ? JSON.stringify(options.query) : asked.current;
  // biome-ignore lint/correctness/useExhaustiveDependencies: the query is compared as JSON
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
  // When the user comes back to a list, reload it to show the changes of other users.
  const wasInSight = useRef(isInSight);
  useEffect(() => {
    if (isInSight && !wasInSight.current) reloadSoon();
    wasInSight.current = isInSight;
  }, [isInSight, reloadSoon]);
  const reconnects = useReconnects();
  const returns = useNetworkReturns();
  const knownReturns = useRef(returns);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only runs when the network is back
  useEffect(() => {
    const hasReturned = knownReturns.current !== returns;
    knownReturns.current = returns;
    // Without a network, the list may only contain what is stored on the device, so reload it completely.
    if (hasReturned) reloadSoon();
    else if (isSeen.current && isOffNetwork(loader.state.error)) void loader.retry();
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
