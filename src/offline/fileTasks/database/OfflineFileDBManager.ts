/*
 * Keeps file tasks and stored files in two SQLite tables whose names carry the project, the user
 * and the tenant mark. Filters become a Condition, a piece of SQL with its parameters, which the
 * private helpers put into their statements. Reads and writes first await one shared opening, so
 * callers may use a new instance at once. Writes also wait for the database to be saved before
 * they resolve.
 */
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { LocalDatabase } from '#/platform/storage/LocalDatabase';
import type { SqlValue } from '#/platform/storage/sql';
import { tenantMark } from '../../dataFolders';
import { type FileRow, fileColumns, fileRow, makeFileKey, type TaskRow, taskColumns, taskRow } from './rows';

/**
 * A field that is missing or empty in a filter does not narrow the result, so an empty text cannot
 * be searched for.
 */
export type TaskFilter = Partial<Pick<TaskRow, 'state' | 'moduleCode' | 'fileSource' | 'userKey'>>;
export type FileFilter = Partial<Pick<FileRow, 'moduleCode' | 'fileSource' | 'userKey' | 'extension' | 'name'>>;
type TaskName = Partial<Pick<TaskRow, 'id' | 'fileSource' | 'userKey'>>;
export type FileName = Partial<Pick<FileRow, 'id' | 'fileSource' | 'userKey' | 'moduleCode'>>;

interface Condition {
  sql: string;
  parameters: SqlValue[];
}

/** The condition for all fields of the filter that are set. */
const conditionOf = <Filter extends object>(filter: Filter, columns: (keyof Filter & string)[]): Condition => {
  // Only columns named here reach the SQL text; the values travel as parameters. With { state:
  // 'waiting', moduleCode: undefined } the result is "state = ?" and ['waiting'].
  const set = columns.filter((column) => filter[column]);
  return {
    sql: set.map((column) => (column === 'name' ? 'name LIKE ?' : `${column} = ?`)).join(' AND '),
    parameters: set.map((column) => (column === 'name' ? `%${filter[column]}%` : (filter[column] as string))),
  };
};

/**
 * All ids travel in one JSON parameter, so the length of the list does not run into SQLite's limit
 * on the number of parameters.
 */
const anyOf = (ids: readonly string[]): Condition => ({
  sql: `id IN (SELECT value FROM json_each(?))`,
  parameters: [JSON.stringify(ids)],
});

/**
 * An empty condition gives no WHERE at all, which selects the whole table. Deletion must therefore
 * check for it separately.
 */
const where = ({ sql }: Condition) => (sql ? `WHERE ${sql}` : '');

/** The file tasks and the stored files of one user and project. Changes resolve when they are on disk. */
export class OfflineFileDBManager {
  private readonly tasks: string;
  private readonly files: string;
  private readonly database: LocalDatabase;
  /**
   * Shared by all callers while the tables open and afterwards, so that the work is done once.
   */
  private opening?: Promise<void>;

  constructor() {
    // Read once, here: after a change of project or user this instance still works on the tables
    // of its first owner. The digest gives the mark a fixed length and plain characters, whatever
    // the tenant id contains.
    const owner = `${storage.loadProject()}_${storage.getUserId()}_${md5(tenantMark())}`;
    this.tasks = `t_offline_task_${owner}`;
    this.files = `t_logical_file_${owner}`;
    this.database = new LocalDatabase({
      name: 'offlinefiles.db',
      version: '1.0',
      displayname: 'QrnOfflineFilesDB',
      schema: [
        { name: this.tasks, primaryKey: 'id', properties: taskColumns },
        { name: this.files, primaryKey: 'id', properties: fileColumns },
      ],
    });
  }

  open(): Promise<void> {
    // A failed opening is forgotten before the error goes on to those who wait, so the next call
    // tries again.
    this.opening ??= this.openTables().catch((error) => {
      this.opening = undefined;
      throw error;
    });
    return this.opening;
  }

  async queryDatas<Row>(sql: string, parameters: SqlValue[] = []): Promise<Row[]> {
    await this.open();
    const { rows } = await this.database.query<Row>(sql, parameters);
    // Copies the result into a plain array, because the rows of the database are only reachable
    // through item().
    return Array.from({ length: rows.length }, (_, index) => rows.item(index));
  }

  /** Finds a task by its id, or by its source and key. */
  async queryTask({ id, fileSource, userKey }: TaskName): Promise<TaskRow | null> {
    // An incomplete name is refused here, because conditionOf would drop the missing part and find
    // the task of some other file.
    if (!id && !(fileSource && userKey)) throw new Error('查询参数错误');
    const condition = id
      ? conditionOf({ id }, ['id'])
      : conditionOf({ fileSource, userKey }, ['fileSource', 'userKey']);
    const [row] = await this.select<TaskRow>(this.tasks, condition, 'LIMIT 1');
    return row ?? null;
  }

  /** The oldest task in a state. */
  async queryNextTask(state: string): Promise<TaskRow | null> {
    // Times are texts of 13 digits, so their text order is their order in time. The rowid decides
    // between tasks created in the same millisecond.
    const [row] = await this.select<TaskRow>(
      this.tasks,
      conditionOf({ state }, ['state']),
      'ORDER BY ctime, rowid LIMIT 1',
    );
    return row ?? null;
  }

  /** The newest come first. Without a filter, the oldest come first. */
  queryTasks(filter: TaskFilter = {}): Promise<TaskRow[]> {
    const condition = conditionOf(filter, ['state', 'moduleCode', 'fileSource', 'userKey']);
    return this.select(this.tasks, condition, `ORDER BY mtime ${condition.sql ? 'DESC' : 'ASC'}`);
  }

  async updateTaskState(from: string, to: string, moduleCode?: string): Promise<void> {
    const { sql, parameters } = conditionOf({ state: from, moduleCode }, ['state', 'moduleCode']);
    // The new state comes first among the parameters, because SET stands before WHERE in the
    // statement.
    await this.change(`UPDATE "${this.tasks}" SET state = ? WHERE ${sql}`, [to, ...parameters]);
  }

  /**
   * Fields left out of the record are written with their defaults, so a change to one field needs
   * the whole record.
   */
  async saveTask(record: Parameters<typeof taskRow>[0]): Promise<void> {
    await this.save(this.tasks, taskRow(record));
  }

  /** Deletes by ids or by a filter. An empty filter deletes nothing. */
  async deleteTasks({ taskIds, ...filter }: TaskFilter & { taskIds?: string[] }): Promise<void> {
    // Given ids take precedence, and the other fields are then ignored. An empty list of ids
    // counts as no list, and the filter decides.
    await this.delete(
      this.tasks,
      taskIds?.length ? anyOf(taskIds) : conditionOf(filter, ['moduleCode', 'state', 'fileSource', 'userKey']),
    );
  }

  /** In the order in which they were stored. */
  queryFiles(filter: FileFilter = {}): Promise<FileRow[]> {
    const condition = conditionOf(filter, ['moduleCode', 'fileSource', 'userKey', 'extension', 'name']);
    return this.select(this.files, condition, 'ORDER BY rowid');
  }

  async queryFile({ id, fileSource, userKey, moduleCode }: FileName): Promise<FileRow | null> {
    // Without an id the key is built just as fileRow builds it when storing, for example
    // 'pfo.d1.M' for source 'pfo', key 'd1' and module 'M'.
    const condition = conditionOf({ id: id || makeFileKey(fileSource, userKey, moduleCode) }, ['id']);
    const [row] = await this.select<FileRow>(this.files, condition);
    return row ?? null;
  }

  async saveFile(record: Parameters<typeof fileRow>[0]): Promise<void> {
    await this.save(this.files, fileRow(record));
  }

  /** Deletes by ids or by a filter. An empty filter deletes nothing. */
  async deleteFiles({ fileIds, ...filter }: FileFilter & { fileIds?: string[] }): Promise<void> {
    await this.delete(
      this.files,
      fileIds?.length ? anyOf(fileIds) : conditionOf(filter, ['moduleCode', 'fileSource', 'userKey', 'extension']),
    );
  }

  taskSummary(moduleCode?: string): Promise<{ state: string; count: number }[]> {
    return this.taskGroupByKey('state', moduleCode);
  }

  fileSummary(moduleCode?: string): Promise<{ fileSource: string; count: number; total: number }[]> {
    return this.fileGroupByKey('fileSource', moduleCode);
  }

  taskGroupByKey<Column extends keyof TaskRow>(column: Column, moduleCode?: string) {
    return this.group<Record<Column, string> & { count: number }>(this.tasks, column, '', moduleCode);
  }

  fileGroupByKey<Column extends keyof FileRow>(column: Column, moduleCode?: string) {
    // Lengths are stored as texts, so they are cast to integers before they are added up.
    const total = ', SUM(CAST(length AS INTEGER)) AS total';
    return this.group<Record<Column, string> & { count: number; total: number }>(this.files, column, total, moduleCode);
  }

  private async openTables(): Promise<void> {
    await this.database.open();
    // These indexes keep thousands of tasks fast, because each new one looks for an earlier one of its file.
    for (const [table, columns] of [
      [this.tasks, 'fileSource, userKey'],
      [this.tasks, 'state, ctime'],
      [this.files, 'fileSource, userKey'],
    ]) {
      const name = `${table}_${columns?.replace(', ', '_')}`;
      // Uses the database directly: queryDatas awaits open(), which is itself waiting for this
      // method, and neither would finish.
      await this.database.query(`CREATE INDEX IF NOT EXISTS "${name}" ON "${table}" (${columns})`);
    }
  }

  private select<Row>(table: string, condition: Condition, order = ''): Promise<Row[]> {
    return this.queryDatas(`SELECT * FROM "${table}" ${where(condition)} ${order}`, condition.parameters);
  }

  /**
   * The text in total starts with its own comma, or is empty, because it directly follows the
   * count in the list of columns.
   */
  private group<Row>(table: string, column: string, total: string, moduleCode?: string): Promise<Row[]> {
    const condition = conditionOf({ moduleCode }, ['moduleCode']);
    const sql = `SELECT "${column}", COUNT(*) AS count${total} FROM "${table}" ${where(condition)} GROUP BY "${column}"`;
    return this.queryDatas(sql, condition.parameters);
  }

  private async change(sql: string, parameters: SqlValue[]): Promise<void> {
    await this.queryDatas(sql, parameters);
    await this.database.saved();
  }

  private async delete(table: string, condition: Condition): Promise<void> {
    // This check is what makes an empty filter delete nothing instead of every row.
    if (condition.sql) await this.change(`DELETE FROM "${table}" WHERE ${condition.sql}`, condition.parameters);
  }

  private async save(table: string, row: TaskRow | FileRow): Promise<void> {
    // updateData does not pass through queryDatas, so the tables have to be opened here.
    await this.open();
    await this.database.updateData(table, row);
    await this.database.saved();
  }
}
