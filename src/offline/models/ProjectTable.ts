import { storage } from '#/core/session';
import { openDatabase } from '#/platform/storage/sql';
import { LocalTableBase, type TableRow } from '#/platform/storage/table';
import { openOnce } from '#/platform/window/openOnce';

const database = openOnce(() => openDatabase('models.db'));

/**
 * A table of what the device keeps of one project for one of its users: those of the moment in which it is made. The
 * database opens with the first question.
 */
export class ProjectTable<Row extends TableRow = TableRow> {
  readonly projectId = storage.loadProject();
  private readonly name: string;
  private rows?: Promise<LocalTableBase<Row>>;

  constructor(
    name: string,
    private readonly columns: readonly (keyof Row & string)[] = [],
  ) {
    this.name = `${name}_${storage.getMemberId()}_${this.projectId}`;
  }

  /**
   * Drops the rows whose files the device has lost: backups hold the table, but no files that can be downloaded again, so a
   * phone that was restored from one would else say that they are there.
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
