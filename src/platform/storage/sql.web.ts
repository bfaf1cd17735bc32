import type { Database, SqlJsStatic } from 'sql.js';
import { inOrder } from '../internal/inOrder';
import { openSqlDisk, type Statement } from '../internal/storage/sqlDisk';
import { refuseTransactionSql, savepoints } from '../internal/storage/sqlSavepoints';
import { closedDatabase, type SqlDatabase, type SqlValue } from '../internal/storage/sqlTypes';

export type { SqlDatabase, SqlValue } from '../internal/storage/sqlTypes';

let engine: Promise<SqlJsStatic> | undefined;

/** The engine is large, so it is loaded when the first database is opened. This build includes its WebAssembly. */
const loadSqlEngine = (): Promise<SqlJsStatic> => {
  engine ??= import('sql.js/dist/sql-wasm-inline.js')
    .then((module) => module.default())
    .catch((error: unknown) => {
      // Allow a retry when the network is back.
      engine = undefined;
      throw error;
    });
  return engine;
};

/** Up to this number, storing the statements is cheaper than writing a full copy of the database. */
const FEW_STATEMENTS = 500;

const onlyReads = (sql: string) => /^\s*(select|explain|values)\b/i.test(sql);

const execute = (database: Database, { sql, params }: Statement): Record<string, unknown>[] => {
  const statement = database.prepare(sql);
  try {
    statement.bind(params.map((value) => (typeof value === 'boolean' ? Number(value) : value)));
    const rows: Record<string, unknown>[] = [];
    while (statement.step()) rows.push(statement.getAsObject());
    return rows;
  } finally {
    statement.free();
  }
};

type Disk = Awaited<ReturnType<typeof openSqlDisk>>;

/** Rebuilds the database from what is stored, including the changes of all tabs. */
const restore = async (disk: Disk): Promise<Database> => {
  const [{ Database }, stored] = await Promise.all([loadSqlEngine(), disk.read()]);
  const database = new Database(stored.file);
  const statements = stored.batches.flat();
  database.run('BEGIN');
  for (const statement of statements) {
    try {
      execute(database, statement);
    } catch (error) {
      // Two tabs may have added the same row. The first one stays.
      console.warn('A stored change does not fit any more', statement.sql, error);
    }
  }
  database.run('COMMIT');
  if (statements.length > FEW_STATEMENTS) await disk.replace(stored, database.export());
  return database;
};

interface Opened {
  database: Database;
  disk: Disk;
  run: (statement: Statement) => Record<string, unknown>[];
  transaction: SqlDatabase['transaction'];
  saved: () => Promise<void>;
  users: number;
}

const open = async (name: string): Promise<Opened> => {
  const disk = await openSqlDisk(name);
  const database = await restore(disk);
  let changes: Statement[] = [];

  /** Statements that run together are stored in one batch. */
  const store = () => {
    if (changes.length > 0) disk.add(changes);
    changes = [];
  };

  const transaction = savepoints((sql) => void database.run(sql));
  return {
    database,
    disk,
    run: (statement) => {
      refuseTransactionSql(statement.sql);
      const rows = execute(database, statement);
      if (!onlyReads(statement.sql)) {
        if (changes.length === 0) queueMicrotask(store);
        changes.push({ ...statement, params: [...statement.params] });
      }
      return rows;
    },
    transaction: (task) => {
      const before = changes.length;
      try {
        return transaction(task);
      } catch (error) {
        changes.length = before;
        throw error;
      }
    },
    saved: () => {
      store();
      return disk.saved();
    },
    users: 0,
  };
};

/** One copy in memory for each database, however often it is opened. */
const databases = new Map<string, Opened>();
const steps = inOrder();

/** Opens a database by its file name, and creates it if it does not exist. */
export const openDatabase = (name: string): Promise<SqlDatabase> =>
  steps(name, async () => {
    const shared = databases.get(name) ?? (await open(name));
    databases.set(name, shared);
    shared.users += 1;
    let isOpen = true;
    const opened = () => {
      if (!isOpen) throw closedDatabase();
      return shared;
    };
    return {
      all: <T>(sql: string, params: readonly SqlValue[] = []) => opened().run({ sql, params }) as T[],
      run: (sql, params = []) => {
        opened().run({ sql, params });
        return { changes: shared.database.getRowsModified() };
      },
      transaction: (task) => opened().transaction(task),
      saved: async () => opened().saved(),
      close: async () => {
        opened();
        isOpen = false;
        await steps(name, async () => {
          await shared.saved();
          shared.users -= 1;
          if (shared.users > 0) return;
          databases.delete(name);
          shared.disk.close();
          shared.database.close();
        });
      },
    };
  });
