import { t } from '#/core/i18n';
import type { KeptRow } from './keepRow';

/** A page of records. Either `last` or `totalPages` shows whether there are more. */
export interface RecordPage<T> {
  content?: readonly T[] | null;
  last?: boolean;
  totalPages?: number;
}

/** All records, or one page of them. Null or undefined means that there was no reply, which is a failure. */
export type RecordAnswer<T> = readonly T[] | RecordPage<T> | null | undefined;

export interface RecordState<T> {
  records: readonly T[];
  /** The number of the next page. 0 while nothing is loaded. */
  page: number;
  hasMore: boolean;
  /** The page that is currently loading. */
  loading?: number;
  /** Why the page `failed` could not be loaded. */
  error?: unknown;
  failed?: number;
}

interface RecordSource<T> {
  load: (page: number) => Promise<RecordAnswer<T>> | RecordAnswer<T>;
  keyOf: (record: T) => string;
}

/** True if no server was reached. The request can be retried when the network is back. */
export const isOffNetwork = (error: unknown): boolean => Boolean(Object(error).OffNetWork);

const isAll = <T>(answer: NonNullable<RecordAnswer<T>>): answer is readonly T[] => Array.isArray(answer);

/** Adds a page to the records of a list. The first page replaces them. */
export function addPage<T>(
  shown: readonly T[],
  answer: RecordAnswer<T>,
  page: number,
  keyOf: (record: T) => string,
): Required<Pick<RecordState<T>, 'records' | 'page' | 'hasMore'>> {
  if (!answer) throw new Error(t('加载失败'));
  const { content, last, totalPages = 0 }: RecordPage<T> = isAll(answer) ? { content: answer, last: true } : answer;
  const before = page > 0 ? shown : [];
  // New records move others to the next page, which then contains them again.
  const known = new Set(before.map(keyOf));
  const added = (content ?? []).filter((record) => !known.has(keyOf(record)));
  return {
    records: [...before, ...added],
    page: page + 1,
    hasMore: last === undefined ? page + 1 < totalPages : !last,
  };
}

/** A list that reloads within this time after a change does so because of the change. In milliseconds. */
const OWN_RELOAD = 1000;

/** Loads the records of a list, one page at a time. If loads overlap, only the newest one counts. */
export class RecordLoader<T> {
  state: RecordState<T> = { records: [], page: 0, hasMore: false, loading: 0 };
  private loads = 0;
  /** Rows that stay visible although the server no longer returns them for this list, by their keys. */
  private readonly kept = new Map<string, { record: T; changedAt?: number }>();

  constructor(
    public source: RecordSource<T>,
    private readonly onChange: (state: RecordState<T>) => void,
  ) {}

  /** Loads the list from the start. With `keep`, the rows stay until the reply replaces them. */
  start(keep = false): Promise<void> {
    return this.load(0, keep ? this.state.records : []);
  }

  /** Does not repeat a failed page. Only `retry` does. */
  async loadMore(): Promise<void> {
    const { hasMore, loading, failed, page } = this.state;
    if (hasMore && loading === undefined && failed === undefined) await this.load(page);
  }

  async retry(): Promise<void> {
    if (this.state.failed !== undefined) await this.load(this.state.failed);
  }

  /** Ignores the reply to a load that is still running. */
  stop(): void {
    this.loads += 1;
  }

  /** Keeps a row in place while its record is being sent on, and during the reload that follows. */
  keep(record: T): KeptRow | undefined {
    const { keyOf } = this.source;
    if (!this.state.records.includes(record)) return undefined;
    const key = keyOf(record);
    this.kept.set(key, { record });
    return {
      show: (changes) => {
        const changed = { ...record, ...changes };
        this.kept.set(key, { record: changed, changedAt: Date.now() });
        const records = this.state.records.map((one) => (keyOf(one) === key ? changed : one));
        this.change({ ...this.state, records });
      },
      release: () => {
        if (!this.kept.get(key)?.changedAt) this.kept.delete(key);
      },
    };
  }

  private withKept(records: readonly T[]): readonly T[] {
    const shown = this.state.records.map(this.source.keyOf);
    const known = new Set(records.map(this.source.keyOf));
    const all = [...records];
    for (const [key, { record }] of this.kept) {
      const place = shown.indexOf(key);
      if (place >= 0 && !known.has(key)) all.splice(place, 0, record);
    }
    return all;
  }

  private async load(page: number, records = this.state.records): Promise<void> {
    this.loads += 1;
    const load = this.loads;
    for (const [key, { changedAt = Number.POSITIVE_INFINITY }] of this.kept) {
      if (Date.now() - changedAt > OWN_RELOAD) this.kept.delete(key);
    }
    const { hasMore, page: next } = this.state;
    // The state stays "loaded" until the reply arrives, even if the list was empty.
    this.change({ records, page: records === this.state.records ? next : 0, hasMore, loading: page });
    let result: RecordState<T>;
    try {
      result = addPage(this.state.records, await this.ask(page), page, this.source.keyOf);
      // Also load the further pages that were shown, so that the user keeps the scroll position.
      while (!page && records.length && result.page < next && result.hasMore && load === this.loads) {
        result = addPage(result.records, await this.ask(result.page), result.page, this.source.keyOf);
      }
      result.records = this.withKept(result.records);
    } catch (error) {
      // Without any rows the view shows the failure, not an empty list.
      result = { ...this.state, page: records.length ? next : 0, loading: undefined, failed: page, error };
    }
    if (load === this.loads) this.change(result);
  }

  /**
   * If the connection is lost, try again: now that this is known, the source answers from the device's copy, if there
   * is one.
   */
  private async ask(page: number): Promise<RecordAnswer<T>> {
    try {
      return await this.source.load(page);
    } catch (error) {
      if (!isOffNetwork(error)) throw error;
      return this.source.load(page);
    }
  }

  private change(state: RecordState<T>): void {
    this.state = state;
    this.onChange(state);
  }
}
