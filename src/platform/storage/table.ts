import type { SqlDatabase, SqlValue } from '#/platform/storage/sql';

/** A row with a text key. `value` is JSON or plain text; the other columns are texts to search by. */
export type TableRow = { key: string; value?: string | null } & { [column: string]: string | null | undefined };

/** An SQL condition, optionally with parameters. Pass user input only as a parameter, to prevent SQL injection. */
type Where = string | readonly [condition: string, ...parameters: SqlValue[]];

interface Paging {
  enable: boolean;
  /** Starts at 0. */
  page: number;
  size: number;
}

const quoted = (name: string) => `"${name.replaceAll('"', '""')}"`;

const parsed = <T>(row: TableRow): T | null => (row.value ? (JSON.parse(row.value) as T) : null);

const conditionOf = (where?: Where): [sql: string, parameters: SqlValue[]] => {
  const [condition, ...parameters] = typeof where === 'string' ? [where] : (where ?? ['']);
  return condition ? [` WHERE ${condition.replace(/^\s*where\b/i, '')}`, parameters] : ['', []];
};

/**
 * A table of records with text keys. It is created if it does not exist, and gets columns that its class adds later.
 *
 * Methods that return a promise resolve when the change is on disk. To change several tables together, use `put` and
 * `remove` within one `transaction` of the database.
 */
export class LocalTableBase<Row extends TableRow = TableRow> {
  private readonly table: string;

  constructor(
    readonly tableName: string,
    protected readonly database: SqlDatabase,
    private readonly columns: readonly (keyof Row & string)[] = [],
  ) {
    this.table = quoted(tableName);
    const definitions = ['key TEXT PRIMARY KEY', 'value TEXT', ...columns.map((name) => `${quoted(name)} TEXT`)];
    const known = new Set(
      database.all<{ name: string }>(`SELECT name FROM pragma_table_info(?)`, [tableName]).map((column) => column.name),
    );
    if (!known.size) database.run(`CREATE TABLE IF NOT EXISTS ${this.table} (${definitions.join(', ')})`);
    for (const name of known.size ? columns : []) {
      if (!known.has(name)) database.run(`ALTER TABLE ${this.table} ADD COLUMN ${quoted(name)} TEXT`);
    }
  }

  /** Inserts the row, or replaces the one with its key, synchronously. */
  put(row: Row): void {
    const names = Object.keys(row);
    this.database.run(
      `INSERT OR REPLACE INTO ${this.table} (${names.map(quoted).join(', ')}) VALUES (${names.map(() => '?').join(', ')})`,
      names.map((name) => row[name] ?? null),
    );
  }

  /** Removes the row synchronously. */
  remove(key: string): void {
    this.database.run(`DELETE FROM ${this.table} WHERE key = ?`, [key]);
  }

  updateData(row: Row): Promise<void> {
    this.put(row);
    return this.database.saved();
  }

  /** The values of the other columns follow in the order of `columns`. */
  insert(key: string, value: string, ...others: (string | null)[]): Promise<void> {
    const named = this.columns.slice(0, others.length).map((name, index) => [name, others[index]]);
    return this.updateData({ key, value, ...Object.fromEntries(named) } as Row);
  }

  update(key: string, value: string): Promise<void> {
    return this.updateData({ key, value } as Row);
  }

  updateJson(key: string, value: unknown): Promise<void> {
    return this.update(key, JSON.stringify(value));
  }

  delete(key: string): Promise<void> {
    this.remove(key);
    return this.database.saved();
  }

  clear(): Promise<void> {
    this.database.run(`DELETE FROM ${this.table}`);
    return this.database.saved();
  }

  /** Returns the row with its columns, synchronously. */
  query(key: string): Row | undefined {
    return this.rows('', ['key = ?', key])[0];
  }

  exist(key: string): boolean {
    return this.getCount(['key = ?', key]) > 0;
  }

  /** A number that grows with every change of the database, also in its other tables. */
  version(): number {
    return this.database.all<{ version: number }>('SELECT total_changes() AS version')[0]?.version ?? 0;
  }

  getCount(where?: Where): number {
    const [condition, parameters] = conditionOf(where);
    const [row] = this.database.all<{ count: number }>(
      `SELECT COUNT(*) AS count FROM ${this.table}${condition}`,
      parameters,
    );
    return row?.count ?? 0;
  }

  /** Returns the rows whose column has the value. */
  async queryData(value: string, column: keyof Row & string = 'key'): Promise<Row[]> {
    return this.rows('', [`${quoted(column)} = ?`, value]);
  }

  /** `order` is SQL, such as "ORDER BY key DESC". */
  async queryDataAll(order = '', where?: Where): Promise<Row[]> {
    return this.rows(order, where);
  }

  async queryDataValueJson<T>(key: string): Promise<T | null> {
    const row = this.query(key);
    return row ? parsed<T>(row) : null;
  }

  /** Returns the values of all matching rows in order, or one page of them if paging is enabled. */
  async queryDataAllJson<T>(order = '', where?: Where, paging?: Paging): Promise<T[]> {
    const page = paging?.enable
      ? ` LIMIT ${Number(paging.size)} OFFSET ${Number(paging.page) * Number(paging.size)}`
      : '';
    return this.rows(`${order}${page}`, where, 'value').flatMap((row) => parsed<T>(row) ?? []);
  }

  private rows(order: string, where?: Where, columns = '*'): Row[] {
    const [condition, parameters] = conditionOf(where);
    return this.database.all<Row>(`SELECT ${columns} FROM ${this.table}${condition} ${order}`, parameters);
  }
}
