import { storage } from '#/core/session';
import { openDatabase } from '#/platform/storage/sql';
import { LocalTableBase, type TableRow } from '#/platform/storage/table';
import { openOnce } from '#/platform/window/openOnce';

const database = openOnce(() => openDatabase('models.db'));

/**
 * A table with the device's data about one project for one user: those that are current when the object is created. The
 * database opens with the first query.
 */
export class ProjectTable<Row extends TableRow = TableRow> {
  readonly projectId = storage.loadProject();
  protected readonly name: string;
  private rows?: Promise<LocalTableBase<Row>>;

  constructor(
    name: string,
    private readonly columns: readonly (keyof Row & string)[] = [],
  ) {
    this.name = `${name}_${storage.getMemberId()}_${this.projectId}`;
  }

  /**
   * Deletes the rows whose files are missing. Backups contain the table, but not the files, which can be downloaded
   * again. After a restore, the table would list files that the device does not have.
   */
  protected dropLost?(rows: LocalTableBase<Row>): Promise<void>;

  protected table(): Promise<LocalTableBase<Row>> {
    this.rows ??= this.open().catch((error) => {
      this.rows = undefined;
      throw error;
    });
    return this.rows;
  }

  private async open(): Promise<LocalTableBase<Row>> {
    const rows = new LocalTableBase<Row>(this.name, await database(), this.columns);
    await this.dropLost?.(rows);
    return rows;
  }

  async queryDataValueJson<T>(key: string): Promise<T | null> {
    return (await this.table()).queryDataValueJson<T>(key);
  }

  async updateJson(key: string, value: unknown): Promise<void> {
    await (await this.table()).updateJson(key, value);
  }

  async delete(key: string): Promise<void> {
    await (await this.table()).delete(key);
  }

  async clear(): Promise<void> {
    await (await this.table()).clear();
  }

  async getCount(): Promise<number> {
    return (await this.table()).getCount();
  }
}
