import { openDatabase, type SqlDatabase, type SqlValue } from '#/platform/storage/sql';

interface TableSchema {
  name: string;
  primaryKey: string;
  /** Column names and types. "string" is a text column. */
  properties: Record<string, 'string'>;
}

interface DatabaseOptions {
  schema: TableSchema[];
  /** File name. */
  name: string;
  version?: string;
  displayname?: string;
}

interface QueryResult<Row> {
  rows: { length: number; item(index: number): Row };
}

const quoted = (name: string) => `"${name.replaceAll('"', '""')}"`;

/** A database file with the tables of its schema. Missing tables are created when it opens. */
export class LocalDatabase {
  private opening?: Promise<SqlDatabase>;

  constructor(private readonly options: DatabaseOptions) {}

  async open(): Promise<void> {
    this.opening ??= this.openFile();
    try {
      await this.opening;
    } catch (error) {
      this.opening = undefined;
      throw error;
    }
  }

  /** Parameters replace the "?" marks in order. */
  async query<Row>(sql: string, parameters: readonly SqlValue[] = []): Promise<QueryResult<Row>> {
    const rows = (await this.opened()).all<Row>(sql, parameters);
    return { rows: { length: rows.length, item: (index) => rows[index] as Row } };
  }

  /** Inserts the record, or replaces the row with the same primary key. */
  async updateData(table: string, record: Record<string, SqlValue>): Promise<void> {
    const columns = Object.keys(record);
    const marks = columns.map(() => '?').join(', ');
    (await this.opened()).run(
      `INSERT OR REPLACE INTO ${quoted(table)} (${columns.map(quoted).join(', ')}) VALUES (${marks})`,
      Object.values(record),
    );
  }

  async deleteData(table: string, id: string): Promise<void> {
    const schema = this.options.schema.find(({ name }) => name === table);
    if (!schema) throw new Error(`no table ${table}`);
    (await this.opened()).run(`DELETE FROM ${quoted(table)} WHERE ${quoted(schema.primaryKey)} = ?`, [id]);
  }

  /** Applies all changes of `change`, or none of them if it throws. */
  async transaction<T>(change: (database: SqlDatabase) => T): Promise<T> {
    const database = await this.opened();
    return database.transaction(() => change(database));
  }

  /** Resolves when everything written so far is on disk. */
  async saved(): Promise<void> {
    await (await this.opened()).saved();
  }

  async close(): Promise<void> {
    const database = await this.opened();
    await database.close();
    this.opening = undefined;
  }

  closeSafe(onSuccess?: () => void, onError?: (error: unknown) => void): void {
    this.close().then(onSuccess, onError);
  }

  private async opened(): Promise<SqlDatabase> {
    if (!this.opening) throw new Error('数据库已经关闭');
    return this.opening;
  }

  private async openFile(): Promise<SqlDatabase> {
    const database = await openDatabase(this.options.name);
    for (const { name, primaryKey, properties } of this.options.schema) {
      const columns = Object.keys(properties).map(
        (column) => `${quoted(column)} TEXT${column === primaryKey ? ' PRIMARY KEY' : ''}`,
      );
      database.run(`CREATE TABLE IF NOT EXISTS ${quoted(name)} (${columns.join(', ')})`);
    }
    return database;
  }
}
