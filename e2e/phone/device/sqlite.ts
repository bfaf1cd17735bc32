// The native classes of expo-sqlite, with SQLite in memory. The package's own JavaScript runs as on a phone.
import type { Database, SqlJsStatic, SqlValue, Statement } from 'sql.js';

const initSqlJs = require('sql.js/dist/sql-wasm-inline.js') as () => Promise<SqlJsStatic>;

/**
 * Unset until `sqliteReady` resolves. Opening a new database synchronously before that fails, so
 * await it first.
 */
let engine: SqlJsStatic;
export const sqliteReady = initSqlJs().then((loaded) => {
  engine = loaded;
});
/**
 * Databases by path, shared by all `NativeDatabase` objects. They outlive closing, so opening the
 * same path again finds the old content.
 */
const files = new Map<string, Database>();

const opened = (path: string): Database => {
  const file = files.get(path) ?? new engine.Database();
  files.set(path, file);
  return file;
};

class NativeDatabase {
  constructor(private readonly path: string) {}
  initSync() {
    opened(this.path);
  }
  execSync(sql: string) {
    opened(this.path).exec(sql);
  }
  /**
   * Fills in the statement object that the caller created. The other methods of `NativeStatement`
   * need this call first.
   */
  prepareSync(statement: NativeStatement, sql: string) {
    statement.database = opened(this.path);
    statement.prepared = statement.database.prepare(sql);
  }
  closeSync() {
    // The file stays as it is.
  }
  isInTransactionSync() {
    return false;
  }
}

class NativeStatement {
  database!: Database;
  prepared!: Statement;
  runSync(_database: NativeDatabase, primitives: object, blobs: object) {
    // Clears the position left by an earlier run, so that a prepared statement can run again with
    // new values.
    this.prepared.reset();
    // Values are bound by position, and the names are lost. Integer keys are listed in ascending
    // order, so primitives {0: 'a', 2: 'c'} and blobs {1: x} give 'a', x, 'c'.
    this.prepared.bind(Object.values({ ...primitives, ...blobs }) as SqlValue[]);
    // This step executes the statement, so a write happens here. A query gives its first row, or
    // null if it has none.
    const firstRowValues = this.stepSync();
    return { lastInsertRowId: 0, changes: this.database.getRowsModified(), firstRowValues };
  }
  stepSync() {
    return this.prepared.step() ? this.prepared.get() : null;
  }
  getAllSync() {
    const rows: SqlValue[][] = [];
    // Continues from the current position, so the first row that `runSync` already returned is not
    // repeated.
    while (this.prepared.step()) rows.push(this.prepared.get());
    return rows;
  }
  resetSync() {
    this.prepared.reset();
  }
  getColumnNamesSync() {
    return this.prepared.getColumnNames();
  }
  finalizeSync() {
    this.prepared.free();
  }
}

// Derives the asynchronous twin of each method: `runSync` also becomes `runAsync`. Class methods
// are not enumerable, hence `getOwnPropertyNames`; the filter leaves out the constructor.
for (const { prototype } of [NativeDatabase, NativeStatement]) {
  const methods = prototype as unknown as Record<string, (...given: unknown[]) => unknown>;
  for (const name of Object.getOwnPropertyNames(prototype).filter((one) => one.endsWith('Sync'))) {
    // A regular function, because `this` must be the database or statement on which it is called.
    methods[name.replace(/Sync$/, 'Async')] = async function later(...given) {
      // Lets asynchronous callers start before the engine has loaded. An error in the synchronous
      // method becomes a rejection.
      await sqliteReady;
      return methods[name]!.apply(this, given);
    };
  }
}

export const ExpoSQLite = {
  defaultDatabaseDirectory: '/phone/SQLite',
  ensureDatabasePathExistsAsync: async () => undefined,
  ensureDatabasePathExistsSync: () => undefined,
  // The next opening of this path starts with an empty database.
  deleteDatabaseAsync: async (path: string) => void files.delete(path),
  addListener: () => ({ remove: () => undefined }),
  NativeDatabase,
  NativeStatement,
  NativeSession: class {},
};
