/*
 * Keeps reply texts in one table of a local database, one row per key. The table functions all go
 * through `init`, which reuses the shared database object or creates it, and then waits for
 * `open`. After `close` the next of them creates a new object.
 */
import { LocalDatabase } from '#/platform/storage/LocalDatabase';

const TABLE = 'fetchApiCommon';

const schema = {
  name: TABLE,
  primaryKey: 'key',
  properties: { key: 'string', value: 'string', time: 'string' },
} as const;

/** The database with cached replies. Its engine is large, so it opens with the first lookup. */
export const AppDatabaseManager = {
  db: undefined as LocalDatabase | undefined,

  async init(): Promise<LocalDatabase> {
    const database = AppDatabaseManager.db ?? new LocalDatabase({ schema: [schema], name: 'common.db' });
    // Set before the first `await`, so simultaneous first lookups share one object. `open` then
    // runs on it once per call and must tolerate repetition.
    AppDatabaseManager.db = database;
    await database.open();
    return database;
  },

  getRealm: (): LocalDatabase | undefined => AppDatabaseManager.db,
  getfetchApiName: (): string => TABLE,

  // Without a database this does nothing, so a second call is harmless.
  async close(): Promise<void> {
    await AppDatabaseManager.db?.close();
    AppDatabaseManager.db = undefined;
  },
};

/** Replies as JSON text, by key. */
export const ApiCacheTable = {
  async read(key: string): Promise<string | undefined> {
    const database = await AppDatabaseManager.init();
    const { rows } = await database.query<{ value: string }>(`SELECT value FROM ${TABLE} WHERE key = ?`, [key]);
    return rows.length ? rows.item(0).value : undefined;
  },

  async save(key: string, value: string): Promise<void> {
    const database = await AppDatabaseManager.init();
    await database.updateData(TABLE, { key, value, time: String(Date.now()) });
  },

  async clear(): Promise<void> {
    const database = await AppDatabaseManager.init();
    await database.query(`DELETE FROM ${TABLE}`);
  },
};
