import { toDate } from '#/core/date';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { md5 } from '#/platform/crypto';
import { inOrder } from '#/platform/inOrder';
import { getRecord, recordKeys, removeRecord, setRecord } from '#/platform/storage/keptRecord';
import { getItem, setItem } from '#/platform/storage/keyValue';
import { openDatabase } from '#/platform/storage/sql';
import { LocalTableBase, type TableRow } from '#/platform/storage/table';
import { openOnce } from '#/platform/window/openOnce';
import type { FixPointDetail, FixPointTask, PointRecord, TaskPage } from '#/services/fixedPoints';
import { randomKey } from '../projectQueues/randomKey';
import { textOf } from './otherRecord';

/** A task as the server has it, and what is to be said of a record that still waits here. */
interface TaskTableRow extends TableRow {
  item: string;
  detail: string;
  state: string;
  updateTime: string;
  /** Names the waiting record as it was last saved; empty while none waits. */
  saveInfo: string;
  /** Its result, as text; empty while it is not handed in. */
  submitState: string;
  /** Why the server has refused it. */
  errorMsg: string;
}

const columns = ['item', 'detail', 'saveInfo', 'state', 'updateTime', 'submitState', 'errorMsg'] as const;

/** What somebody has recorded at the point of a task. */
interface Visit {
  inspectionId: Id;
  props: PointRecord;
  /** What was recorded when the user began; unknown of a record that was refused, which he corrects knowingly. */
  opened?: PointRecord;
}

/** A record that was made without a network, with its photos. */
export interface Submission extends Visit {
  projectId: Id;
  /** Stays the same however often the record is sent. */
  submitKey: string;
}

/** A record in the queue. Saving it again gives it another `revision`. */
export interface WaitingVisit {
  inspectionId: Id;
  revision: string;
  name: string;
  problem: string;
}

const database = openOnce(() => openDatabase('fixedPoints.db'));

const turns = inOrder();

/** Changes of what waits follow one another, so that an earlier one never undoes a later one. */
const inTurn = <T>(change: () => Promise<T>): Promise<T> => turns('visits', change);

const DONE = 1;
const WAITING = 0;

const isHandedIn = ({ qualified }: PointRecord): boolean => typeof qualified === 'boolean';

/** The task as it will be once its waiting record is sent. One that was refused can be corrected. */
const shownTask = <Task extends FixPointTask>({ saveInfo, submitState, errorMsg }: TaskTableRow, task: Task): Task => {
  if (!saveInfo) return task;
  const unsent = { problem: errorMsg ?? '' };
  if (unsent.problem || !submitState) return { ...task, unsent, committed: task.committed || 0 };
  const state = Number(task.state) === WAITING ? DONE : Number(task.state);
  return { ...task, unsent, state, committed: 1, qualified: submitState === 'true' };
};

/** A file is kept under its key, which also the form uses that it was taken for. The waiting record has copies. */
const withOwnFiles = (props: PointRecord): PointRecord => {
  const own = (files: PointRecord['files']) =>
    files?.map((file) => (file.objectId ? file : { ...file, randomKey: randomKey() }));
  return { ...props, files: own(props.files), videos: own(props.videos) };
};

/** The choices that a filter lists; none leaves everything in. */
const listed = (choice: unknown): string[] =>
  String(choice ?? '')
    .split(',')
    .filter(Boolean);
const isAmong = (choices: string[], value: unknown): boolean => !choices.length || choices.includes(String(value));

const ownerPrefix = (member: Id = storage.getMemberId()) => `fixPoint_${member}_`;

/** The open tasks that the device keeps of one project for one of its users. */
export class FixPointOfflineStore {
  private constructor(
    private readonly owner: string,
    private readonly table: LocalTableBase<TaskTableRow>,
  ) {}

  static open = (projectId: Id = storage.loadProject()) => FixPointOfflineStore.openOf(`${ownerPrefix()}${projectId}`);

  private static async openOf(owner: string): Promise<FixPointOfflineStore> {
    return new FixPointOfflineStore(owner, new LocalTableBase<TaskTableRow>(owner, await database(), columns));
  }

  /** Those of all projects for which the present user has recorded something, here or in any of his tenants. */
  static async openAll(inAnyTenant = false): Promise<FixPointOfflineStore[]> {
    const members = inAnyTenant ? (storage.loadUserInfo()?.accountInfo?.userTenants ?? []) : [];
    const prefixes = [ownerPrefix(), ...members.map(({ id }) => ownerPrefix(id))];
    const keys = (await recordKeys()).filter((key) => prefixes.some((prefix) => key.startsWith(prefix)));
    const owners = new Set(keys.map((key) => key.split('/')[0] ?? key));
    return Promise.all([...owners].map(FixPointOfflineStore.openOf));
  }

  private recordKey = (id: Id, revision: string) => `${this.owner}/${id}/${revision}`;
  private photosKey = (id: Id) => `${this.owner}/photos/${id}`;
  private sentKey = (id: Id) => `${this.owner}/sent/${id}`;
  private downloadKey = () => `${this.owner}/downloaded`;

  private async change(id: Id, change: Partial<TaskTableRow>): Promise<void> {
    const row = this.table.query(String(id));
    if (row) await this.table.updateData({ ...row, ...change });
  }

  /** Without this, an empty list says nothing about the tasks of the project. */
  isDownloaded = async (): Promise<boolean> => (await getItem(this.downloadKey())) !== null;

  async queryList(query: Record<string, unknown> = {}): Promise<Required<TaskPage>> {
    const [states, results] = [listed(query.state), listed(query.qualified)];
    const [from, until] = [query.startDate, query.endDate].map((time) => toDate(String(time ?? ''))?.getTime());
    const content = (await this.table.queryDataAll())
      .filter(({ updateTime }) => {
        const time = Number(updateTime);
        return !updateTime || (time >= (from ?? time) && time <= (until ?? time));
      })
      .map((row) => shownTask(row, JSON.parse(row.item) as FixPointTask))
      .filter((task) => isAmong(states, task.state) && isAmong(results, task.qualified))
      .sort((a, b) => (b.taskStartDate ?? 0) - (a.taskStartDate ?? 0) || Number(a.id) - Number(b.id));
    return { content, totalPages: 1 };
  }

  /** The tasks whose records wait here. */
  unsentTasks = async (): Promise<FixPointTask[]> => (await this.queryList()).content.filter(({ unsent }) => unsent);

  unsentOf = (id: Id): FixPointTask['unsent'] => {
    const row = this.table.query(String(id));
    return row?.saveInfo ? { problem: row.errorMsg ?? '' } : undefined;
  };

  /** The task as it was left here: a record that waits to be sent comes with its photos. */
  async getFixPointInspectionDetail(id: Id): Promise<FixPointDetail | undefined> {
    const row = this.table.query(String(id));
    if (!row) return undefined;
    const task = shownTask(row, JSON.parse(row.detail || row.item) as FixPointDetail);
    const submission = row.saveInfo ? await getRecord<Submission>(this.recordKey(id, row.saveInfo)) : null;
    const props = submission && withOwnFiles(submission.props);
    const result = props && isHandedIn(props) ? (props.qualified ? 'NORMAL' : 'NOT_NORMAL') : undefined;
    const shown = props ? { ...task, commitTime: undefined, result, ...props } : task;
    const kept = await getRecord<{ photos: { of: string; url: string }[] }>(this.photosKey(id));
    const withPicture = <File extends { objectId?: string }>(file: File) =>
      file.objectId ? { ...file, url: kept?.photos.find((photo) => photo.of === file.objectId)?.url } : file;
    return { ...shown, files: shown.files?.map(withPicture), videos: shown.videos?.map(withPicture) };
  }

  /** Keeps a record until it can be sent. Answers false for a task that is not here, or was handed in already. */
  saveFixPointInfoById = (submission: Submission): Promise<boolean> =>
    inTurn(async () => {
      const { inspectionId: id, props } = submission;
      const row = this.table.query(String(id));
      if (!row || shownTask(row, JSON.parse(row.item) as FixPointTask).committed) return false;
      const revision = randomKey();
      const submitState = isHandedIn(props) ? String(props.qualified) : '';
      const earlier = row.saveInfo ? await getRecord<Submission>(this.recordKey(id, row.saveInfo)) : undefined;
      const opened = row.errorMsg ? undefined : (earlier ?? submission).opened;
      await setRecord(this.recordKey(id, revision), { ...submission, opened, props: withOwnFiles(props) });
      await this.change(id, { saveInfo: revision, submitState, errorMsg: '' });
      await removeRecord(this.recordKey(id, row.saveInfo));
      return true;
    });

  /** What waits to be sent, also what was refused. */
  getAsyncFixPointList = async (): Promise<WaitingVisit[]> =>
    (await this.table.queryDataAll('', `saveInfo <> ''`)).map(({ key, saveInfo, errorMsg, item }) => ({
      inspectionId: key,
      revision: saveInfo,
      problem: errorMsg ?? '',
      name: (JSON.parse(item) as FixPointTask).name ?? '',
    }));

  loadSubmission = ({ inspectionId, revision }: WaitingVisit) =>
    getRecord<Submission>(this.recordKey(inspectionId, revision));

  /** Does something with a record, unless it was saved again meanwhile. */
  private ifUnchanged = (id: Id, revision: string, change: () => Promise<void>): Promise<void> =>
    inTurn(async () => {
      if (this.table.query(String(id))?.saveInfo === revision) await change();
    });

  /** Notes which photos the server has by now. */
  keepProgress = ({ inspectionId: id, revision }: WaitingVisit, submission: Submission): Promise<void> =>
    this.ifUnchanged(id, revision, () => setRecord(this.recordKey(id, revision), submission));

  /** Keeps what the server refuses, with its words and the task as it is there. */
  refuse = ({ inspectionId: id, revision }: WaitingVisit, problem: string, task?: FixPointDetail): Promise<void> =>
    this.ifUnchanged(id, revision, () => {
      const text = task && JSON.stringify(task);
      return this.change(id, { errorMsg: problem, ...(text && { item: text, detail: text }) });
    });

  /** What the user has sent of a task from here, until that is handed in. */
  sentOf = async (id: Id): Promise<string[]> => (await getRecord<{ texts: string[] }>(this.sentKey(id)))?.texts ?? [];

  /** Notes a record before it goes out, since its answer may get lost. */
  noteSent = async ({ inspectionId: id, props }: Visit): Promise<void> =>
    setRecord(this.sentKey(id), { texts: [...new Set([...(await this.sentOf(id)), textOf(props)])] }).catch((error) =>
      logError('a visit that is sent', error),
    );

  /** The server has the record now. A task that is not handed in yet stays, as it is there. */
  taken = ({ inspectionId: id, props }: Visit, revision = ''): Promise<void> =>
    this.ifUnchanged(id, revision, async () => {
      const row = this.table.query(String(id));
      if (!row || isHandedIn(props)) return this.forget(id, revision);
      const [item, detail] = [row.item, row.detail || row.item].map((text) =>
        JSON.stringify({ ...JSON.parse(text), ...props, committed: 0 }),
      );
      // Its photos come with the next download.
      await this.change(id, { item, detail, saveInfo: '', submitState: '', errorMsg: '', updateTime: '' });
      await removeRecord(this.recordKey(id, revision));
    });

  /** The user gives up what waits. */
  discard = (id: Id): Promise<void> =>
    inTurn(async () => {
      const revision = this.table.query(String(id))?.saveInfo ?? '';
      await this.change(id, { saveInfo: '', submitState: '', errorMsg: '' });
      await removeRecord(this.recordKey(id, revision));
    });

  private async forget(id: Id, revision = ''): Promise<void> {
    await this.table.delete(String(id));
    await Promise.all([this.recordKey(id, revision), this.photosKey(id), this.sentKey(id)].map(removeRecord));
  }

  /** Whether the task is here as the server last changed it. */
  isCurrent({ id, updateTime }: FixPointTask): boolean {
    const row = this.table.query(String(id));
    return !!row?.detail && !!updateTime && row.updateTime === String(updateTime);
  }

  /** Keeps copies of the photos of a task, which lie at `path` for the moment. */
  keepPhotos = (id: Id, photos: readonly { objectId: string; path: string }[]): Promise<void> =>
    setRecord(this.photosKey(id), {
      photos: photos.map(({ objectId, path }) => ({ of: objectId, path, randomKey: `${id}-${md5(objectId)}` })),
    });

  /** Takes the place of all tasks but those whose record waits. Without its detail a task keeps the one that it had. */
  replace = (tasks: readonly { task: FixPointTask; detail?: FixPointDetail }[]): Promise<void> =>
    inTurn(async () => {
      const kept = new Set(tasks.map(({ task }) => String(task.id)));
      for (const { key, saveInfo } of await this.table.queryDataAll()) {
        if (!saveInfo && !kept.has(key)) await this.forget(key);
      }
      for (const { task, detail } of tasks) {
        const key = String(task.id);
        await this.table.updateData({
          ...(this.table.query(key) ?? { detail: '', updateTime: '', saveInfo: '', submitState: '', errorMsg: '' }),
          key,
          item: JSON.stringify(task),
          state: String(task.state ?? ''),
          ...(detail && { detail: JSON.stringify(detail), updateTime: String(task.updateTime ?? '') }),
        });
      }
      await setItem(this.downloadKey(), String(Date.now()));
    });
}
