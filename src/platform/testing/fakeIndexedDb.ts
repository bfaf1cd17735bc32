/*
 * Keeps databases in memory as maps of stores, and stores as maps of rows, and answers through
 * request objects with callbacks. `open` and `transaction` postpone their work to a microtask, so
 * the caller can first set handlers and queue requests. A store only queues work in its
 * transaction. `run` then does that work in order and either completes or, if the shared `disk` is
 * full after a writing transaction, restores the former rows.
 */
import { disk } from './fakeDisk';

type Key = string | number | Key[];
/**
 * The map's key is the JSON text of the row's key, because a `Map` would treat two arrays with the
 * same parts as different keys. The row keeps the key itself for sorting and for `getAllKeys`.
 */
type Rows = Map<string, { key: Key; value: unknown }>;

const compare = (a: Key, b: Key): number => {
  if (Array.isArray(a) && Array.isArray(b)) {
    // The first part that differs decides. For ["a", 2] and ["a", 10] that is place 1, and 2 < 10
    // gives -1, whereas the JSON texts would sort the other way round.
    const place = a.findIndex((part, index) => part !== b[index]);
    return place < 0 ? 0 : compare(a[place] as Key, b[place] as Key);
  }
  if (a === b) return 0;
  return a < b ? -1 : 1;
};

/** A `CryptoKey` cannot be cloned here, so it is stored as it is. */
const copyOf = (value: unknown): unknown => (String(value) === '[object CryptoKey]' ? value : structuredClone(value));

class FakeRequest {
  result: unknown = undefined;
  error: Error | null = null;
  onsuccess: ((event: { target: FakeRequest }) => void) | null = null;
  onerror: (() => void) | null = null;
  onupgradeneeded: (() => void) | null = null;

  succeed(result: unknown) {
    this.result = result;
    this.onsuccess?.({ target: this });
  }
}

class FakeStore {
  constructor(
    private readonly rows: Rows,
    private readonly ask: (work: () => unknown) => FakeRequest,
  ) {}

  private sorted() {
    return [...this.rows.values()].sort((a, b) => compare(a.key, b.key));
  }

  /**
   * A missing key is no failure: the request succeeds with `undefined`.
   */
  get = (key: Key) => this.ask(() => copyOf(this.rows.get(JSON.stringify(key))?.value));
  getAll = () => this.ask(() => this.sorted().map((row) => copyOf(row.value)));
  getAllKeys = () => this.ask(() => this.sorted().map((row) => row.key));
  delete = (key: Key) => this.ask(() => void this.rows.delete(JSON.stringify(key)));
  put = (given: unknown, key: Key) => {
    // Copied at the call and not when the queued work runs, so changes that the caller makes to
    // the object in between are not stored.
    const value = copyOf(given);
    return this.ask(() => void this.rows.set(JSON.stringify(key), { key, value }));
  };
}

/** Runs its requests in order, and completes when no callback has added another one. */
class FakeTransaction {
  oncomplete: (() => void) | null = null;
  onabort: (() => void) | null = null;
  error: Error | null = null;
  private readonly waiting: { request: FakeRequest; work: () => unknown }[] = [];

  constructor(
    private readonly stores: Map<string, Rows>,
    private readonly mode: string,
  ) {}

  objectStore(name: string) {
    const rows = this.stores.get(name);
    if (!rows) throw new Error(`There is no store ${name}`);
    return new FakeStore(rows, (work) => {
      const request = new FakeRequest();
      this.waiting.push({ request, work });
      return request;
    });
  }

  commit() {
    return undefined;
  }

  run() {
    // Copying the maps is enough to restore them, because `put` replaces a row and never changes
    // one in place.
    const before = new Map([...this.stores].map(([name, rows]) => [name, new Map(rows)]));
    // A success handler may queue another request, and the loop finds it before it ends. The loop
    // does not wait for promises, so a request added after an `await` that outlasts it is not run.
    for (let next = this.waiting.shift(); next; next = this.waiting.shift()) next.request.succeed(next.work());
    // `full` is read once for each writing transaction and not for reading ones. `killAtEachStep`
    // counts every read of it as a change on the disk, so a transaction counts as one step.
    if (this.mode === 'readwrite' && disk.full) {
      for (const [name, rows] of before) {
        const store = this.stores.get(name);
        // The same map is refilled instead of exchanged, because existing `FakeStore` objects hold
        // a reference to it.
        store?.clear();
        for (const [key, row] of rows) store?.set(key, row);
      }
      this.error = disk.error();
      this.onabort?.();
    } else {
      this.oncomplete?.();
    }
  }
}

/** Implements the part of IndexedDB that the client uses. */
export class FakeIndexedDb {
  private readonly databases = new Map<string, Map<string, Rows>>();

  open(name: string): FakeRequest {
    const request = new FakeRequest();
    queueMicrotask(() => {
      const known = this.databases.get(name);
      const stores = known ?? new Map<string, Rows>();
      this.databases.set(name, stores);
      // Set before `onupgradeneeded` is called, because that handler needs the database to create
      // its stores.
      request.result = {
        createObjectStore: (store: string) => void stores.set(store, new Map()),
        transaction: (_stores: unknown, mode = 'readonly') => {
          const transaction = new FakeTransaction(stores, mode);
          queueMicrotask(() => transaction.run());
          return transaction;
        },
        close: () => undefined,
      };
      // Only a name that is not known yet causes an upgrade, and it comes before success, so the
      // stores exist when the caller begins its first transaction.
      if (!known) request.onupgradeneeded?.();
      request.succeed(request.result);
    });
    return request;
  }

  deleteDatabase(name: string): FakeRequest {
    const request = new FakeRequest();
    queueMicrotask(() => {
      this.databases.delete(name);
      request.succeed(undefined);
    });
    return request;
  }
}
