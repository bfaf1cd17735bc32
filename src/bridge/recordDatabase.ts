import { t } from '#/core/i18n';
import { openDatabase, type SqlDatabase, type SqlValue } from '#/platform/storage/sql';

/** Options of a web module's own database. It keeps deleted records, marked as such, until the server knows. */
export interface DatabaseOptions {
  dbName: string;
  /** True by default: one file for all users and projects on the device. */
  shared?: boolean;
  /** Statements that create the tables. */
  schema?: string[];
}

const allowed = /^\s*(select|with|insert|update|delete|create|drop|alter)\b/i;

/**
 * Allows one statement, and only kinds that stay inside this file. Others, such as ATTACH, could open the client's
 * files.
 */
const checked = (sql: unknown): string => {
  const text = String(sql ?? '')
    .trim()
    .replace(/;$/, '');
  // A semicolon inside quotes does not end a statement.
  const bare = text.replace(/'(?:[^']|'')*'|"(?:[^"]|"")*"/g, '');
  if (!allowed.test(text) || bare.includes(';')) throw new Error(t('不支持的数据库语句'));
  return text;
};

const quoted = (name: unknown): string => `"${String(name).replaceAll('"', '""')}"`;

type Values = readonly SqlValue[];

/** One database file, with the operations that web pages call by name. */
export class RecordDatabase {
  private constructor(private readonly database: SqlDatabase) {}

  static async open(file: string, schema: string[] = []): Promise<RecordDatabase> {
    const database = await openDatabase(file);
    const tables = ['CREATE TABLE IF NOT EXISTS "local" ("key" TEXT PRIMARY KEY, "value" TEXT)', ...schema];
    try {
      for (const sql of tables) database.run(checked(sql));
    } catch (error) {
      await database.close();
      throw error;
    }
    return new RecordDatabase(database);
  }

  close = (): Promise<void> => this.database.close();

  /** The operations that pages may call. Changes are on disk before the answer is sent. */
  readonly operations: Record<string, (...args: never[]) => unknown> = {
    find: (table: string, id: SqlValue) =>
      this.database.all(`SELECT * FROM ${quoted(table)} WHERE "id" = ?`, [id])[0] ?? null,
    query: (sql: string, values?: Values) => this.database.all(checked(sql), values),
    count: (sql: string, values?: Values) => {
      const [row] = this.database.all<Record<string, number>>(checked(sql), values);
      return Number(Object.values(row ?? {})[0] ?? 0);
    },
    batch: (steps: [sql: string, values?: Values][]) =>
      this.change(() => {
        for (const [sql, values] of steps) this.database.run(checked(sql), values);
        return true;
      }),
    getDeletedRecords: (table: string) =>
      this.database.all<{ id: SqlValue }>(`SELECT "id" FROM ${quoted(table)} WHERE "deleted" = 1`).map(({ id }) => id),
    destroyDeletedRecords: (table: string, ids: SqlValue[]) =>
      this.change(() => {
        for (const id of ids) this.database.run(`DELETE FROM ${quoted(table)} WHERE "id" = ?`, [id]);
        return true;
      }),
    getLocal: (key: string) =>
      this.database.all<{ value: string }>('SELECT "value" FROM "local" WHERE "key" = ?', [key])[0]?.value ?? null,
    setLocal: (key: string, value: SqlValue) =>
      this.change(() => this.database.run('INSERT OR REPLACE INTO "local" VALUES (?, ?)', [key, value]).changes > 0),
    removeLocal: (key: string) =>
      this.change(() => this.database.run('DELETE FROM "local" WHERE "key" = ?', [key]).changes > 0),
    unsafeResetDatabase: () => this.change(() => this.empty()),
    // Nothing is cached in memory, so there is nothing to clear.
    unsafeClearCachedRecords: () => true,
  };

  private async change<Result>(task: () => Result): Promise<Result> {
    const result = this.database.transaction(task);
    await this.database.saved();
    return result;
  }

  private empty(): boolean {
    const tables = this.database.all<{ name: string }>(
      "SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite_%'",
    );
    for (const { name } of tables) this.database.run(`DELETE FROM ${quoted(name)}`);
    return true;
  }
}
