import { toDate } from '#/core/date';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { getRecord, removeRecord, setRecord } from '#/platform/keptRecord';
import { openDatabase, type SqlDatabase } from '#/platform/sql';
import { LocalTableBase, type TableRow } from '#/platform/table';
import type { FixPointDetail, FixPointTask, PointRecord, TaskPage } from '#/services/fixedPoints';

/** A task with what the server has said about it; `saveInfo` marks one whose record waits to be sent. */
interface TaskTableRow extends TableRow {
  item: string;
  detail: string;
  saveInfo: string;
  state: string;
  updateTime: string;
}

/** A record that was made without a network, with its photos. */
export interface Submission {
  projectId: Id;
  inspectionId: Id;
  props: PointRecord;
  /** Stays the same however often the record is sent. */
  submitKey: string;
}

let opening: Promise<SqlDatabase> | undefined;

const database = () => {
  opening ??= openDatabase('fixedPoints.db');
  opening.catch(() => {
    opening = undefined;
  });
  return opening;
};

const DONE = 1;
const WAITING = 0;

/** The open tasks that the device keeps of one project for one of its users. */
export class FixPointOfflineStore {
  private constructor(
    private readonly owner: string,
    private readonly table: LocalTableBase<TaskTableRow>,
  ) {}

  static async open(projectId: Id = storage.loadProject()): Promise<FixPointOfflineStore> {
    const owner = `fixPoint_${storage.loadTenant()}_${projectId}`;
    const columns = ['item', 'detail', 'saveInfo', 'state', 'updateTime'];
    return new FixPointOfflineStore(owner, new LocalTableBase<TaskTableRow>(owner, await database(), columns));
  }

  private recordKey = (id: Id) => `${this.owner}/${id}`;

  async queryList(query: Record<string, unknown> = {}): Promise<Required<TaskPage>> {
    const states = String(query.state ?? '')
      .split(',')
      .filter(Boolean);
    const [from, until] = [query.startDate, query.endDate].map((time) => toDate(String(time ?? ''))?.getTime());
    const content = (await this.table.queryDataAll())
      .filter((row) => !states.length || states.includes(row.state))
      .filter(({ updateTime }) => {
        const time = Number(updateTime);
        return !updateTime || (time >= (from ?? time) && time <= (until ?? time));
      })
      .map(({ item }) => JSON.parse(item) as FixPointTask);
    return { content, totalPages: 1 };
  }

  /** The task as it was left here: a record that waits to be sent comes with its photos. */
  async getFixPointInspectionDetail(id: Id): Promise<FixPointDetail | undefined> {
    const row = this.table.query(String(id));
    if (!row?.detail) return undefined;
    const waiting = row.saveInfo ? await getRecord<Submission>(this.recordKey(id)) : null;
    return { ...JSON.parse(row.detail), ...waiting?.props };
  }

  /** Keeps a record until it can be sent. Answers false for a task that is not here, or was handed in already. */
  async saveFixPointInfoById(submission: Submission): Promise<boolean> {
    const { inspectionId: id, props } = submission;
    const row = this.table.query(String(id));
    if (!row) return false;
    const task: FixPointTask = JSON.parse(row.item);
    if (task.committed) return false;
    const isSubmitted = typeof props.qualified === 'boolean';
    const state = isSubmitted && Number(row.state) === WAITING ? DONE : Number(row.state);
    const change = { state, committed: isSubmitted ? 1 : 0, qualified: props.qualified };
    await setRecord(this.recordKey(id), submission);
    await this.table.updateData({
      ...row,
      item: JSON.stringify({ ...task, ...change }),
      detail: JSON.stringify({ ...JSON.parse(row.detail || row.item), ...change }),
      state: String(state),
      saveInfo: submission.submitKey,
    });
    return true;
  }

  /** What waits to be sent. */
  async getAsyncFixPointList(): Promise<Submission[]> {
    const rows = await this.table.queryDataAll('', `saveInfo <> ''`);
    const records = await Promise.all(rows.map(({ key }) => getRecord<Submission>(this.recordKey(key))));
    return records.filter((record) => record !== null);
  }

  /** The record is on the server: the next download brings the task as it is there, if it is still open. */
  async deleteFixPointInfoById(id: Id): Promise<void> {
    await this.table.delete(String(id));
    await removeRecord(this.recordKey(id));
  }

  /** Which open tasks are here as the server last changed them. */
  isCurrent({ id, updateTime }: FixPointTask): boolean {
    const row = this.table.query(String(id));
    return !!row?.detail && !!updateTime && row.updateTime === String(updateTime);
  }

  /** Takes the place of all tasks but those whose record waits, and those that have not changed. */
  async replace(tasks: readonly { task: FixPointTask; detail?: FixPointDetail }[]): Promise<void> {
    const kept = new Set(tasks.map(({ task }) => String(task.id)));
    for (const { key, saveInfo } of await this.table.queryDataAll()) {
      if (!saveInfo && !kept.has(key)) await this.table.delete(key);
    }
    for (const { task, detail } of tasks) {
      const row = this.table.query(String(task.id));
      if (row?.saveInfo || !detail) continue;
      await this.table.updateData({
        key: String(task.id),
        item: JSON.stringify(task),
        detail: JSON.stringify(detail),
        saveInfo: '',
        state: String(task.state ?? ''),
        updateTime: String(task.updateTime ?? ''),
      });
    }
  }
}
