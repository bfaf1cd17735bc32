import { use, useCallback, useEffect, useMemo, useRef, useState } from 'react';
import { type AnyTopic, ownTopic, useReload } from '#/platform/events';
import { InOwnProject, useInOwnProject } from '#/platform/inOwnProject';
import { useLatest } from '#/platform/useLatest';
import { useNetworkReturns, useReconnects } from '../../platform/useReconnects';
import { InSight } from '../tabs/inSight';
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

/** Published if the server may have made a change without replying. */
export const CHANGE_UNANSWERED = ownTopic('changeUnanswered');

const nothingYet = { records: [], page: 0, hasMore: false, loading: 0 };

/** The records of a list, from a request or any other function, all at once or page by page. */
export function useRecords<T, Query>(options: RecordsOptions<T, Query>): Records<T> {
  const { reloadOn = none, marker, keyOf = idOf } = options;
  const latest = useLatest(options);
  // In a hidden tab or below a page of another project, the list loads only when it becomes visible.
  const isTabShown = use(InSight);
  const isInSight = use(InOwnProject) && isTabShown;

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

  /** What to load as soon as the list is visible: the same rows again, or those of another query. */
  const wanted = useRef<'same' | 'other'>(undefined);
  const reload = useCallback(() => {
    wanted.current ??= 'same';
  }, []);
  // The other project may be part of the query, but must not clear the list.
  const query = useInOwnProject(JSON.stringify(options.query));
  // biome-ignore lint/correctness/useExhaustiveDependencies: the query is compared as JSON
  useEffect(() => {
    wanted.current = 'other';
  }, [query]);
  const shownMarker = useRef(marker);
  useEffect(() => {
    if (shownMarker.current === marker) return;
    shownMarker.current = marker;
    reload();
  }, [marker, reload]);
  useReload([...reloadOn, CHANGE_UNANSWERED], reload);
  // When the user comes back to a list, reload it to show the changes of other users.
  const wasInSight = useRef(isInSight);
  useEffect(() => {
    if (isInSight && !wasInSight.current) reload();
    wasInSight.current = isInSight;
  }, [isInSight, reload]);
  const reconnects = useReconnects();
  const returns = useNetworkReturns();
  const knownReturns = useRef(returns);
  // biome-ignore lint/correctness/useExhaustiveDependencies: only runs when the network is back
  useEffect(() => {
    const hasReturned = knownReturns.current !== returns;
    knownReturns.current = returns;
    // Without a network, the list may only contain what is stored on the device, so reload it completely.
    if (hasReturned) reload();
    else if (!wanted.current && isOffNetwork(loader.state.error)) void loader.retry();
  }, [loader, reconnects, returns, reload]);
  // Runs after the effects above, so that several reasons cause one load.
  useEffect(() => {
    if (!wanted.current || !isInSight) return;
    const keep = wanted.current === 'same';
    wanted.current = undefined;
    asked.current = query;
    void loader.start(keep);
  });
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
