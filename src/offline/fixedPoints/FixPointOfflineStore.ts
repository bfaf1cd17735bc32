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

/** A task from the server, and the state of its record if that still waits here. */
interface TaskTableRow extends TableRow {
  item: string;
  detail: string;
  state: string;
  updateTime: string;
  /** The revision of the waiting record. Empty if none waits. */
  saveInfo: string;
  /** The result of the waiting record, as text. Empty if the record is not submitted yet. */
  submitState: string;
  /** Why the server has refused the record. */
  errorMsg: string;
}

const columns = ['item', 'detail', 'saveInfo', 'state', 'updateTime', 'submitState', 'errorMsg'] as const;

/** What a user has recorded at the point of a task. */
interface Visit {
  inspectionId: Id;
  props: PointRecord;
  /** The record when the user began. Missing after a refusal, because the user then corrects the record knowingly. */
  opened?: PointRecord;
}

/** A record that was made offline, with its photos. */
export interface Submission extends Visit {
  projectId: Id;
  /** Stays the same for every try to send the record. */
  submitKey: string;
}

/** A record in the queue. Saving it again changes its `revision`. */
export interface WaitingVisit {
  inspectionId: Id;
  revision: string;
  name: string;
  problem: string;
}

const database = openOnce(() => openDatabase('fixedPoints.db'));

const turns = inOrder();

/** Changes of waiting records run one after the other, so that an earlier one never overwrites a later one. */
const inTurn = <T>(change: () => Promise<T>): Promise<T> => turns('visits', change);

/** The last records of this device that the server has stored, by the key of their photos. */
const stored = new Map<string, { props: PointRecord; time: number }>();

const DONE = 1;
const WAITING = 0;

const isSubmitted = ({ qualified }: PointRecord): boolean => typeof qualified === 'boolean';

/** The task as it will be after its waiting record is sent. A refused record can be corrected. */
const shownTask = <Task extends FixPointTask>({ saveInfo, submitState, errorMsg }: TaskTableRow, task: Task): Task => {
  if (!saveInfo) return task;
  const unsent = { problem: errorMsg ?? '' };
  if (unsent.problem || !submitState) return { ...task, unsent, committed: task.committed || 0 };
  const state = Number(task.state) === WAITING ? DONE : Number(task.state);
  return { ...task, unsent, state, committed: 1, qualified: submitState === 'true' };
};

/**
 * A file is stored under its key, which the form in which it was taken uses, too. The waiting record therefore has
 * copies.
 */
const withNewKeys = (props: PointRecord): PointRecord => {
  const own = (files: PointRecord['files']) =>
    files?.map((file) => (file.objectId ? file : { ...file, randomKey: randomKey() }));
  return { ...props, files: own(props.files), videos: own(props.videos) };
};

/** A task after the server has stored a record that is not submitted yet. */
const withRecord = <Task extends FixPointTask>(task: Task, props?: PointRecord): Task =>
  props ? { ...task, ...props, committed: 0 } : task;

/** The selected values of a filter. An empty list does not filter. */
const listed = (choice: unknown): string[] =>
  String(choice ?? '')
    .split(',')
    .filter(Boolean);
const isAmong = (choices: string[], value: unknown): boolean => !choices.length || choices.includes(String(value));

/** Whether a time is between two others. An empty one does not filter. */
const within = (...range: [from: unknown, until: unknown]) => {
  const [from, until] = range.map((time) => toDate(String(time ?? ''))?.getTime());
  return (time?: number): boolean => !time || (time >= (from ?? time) && time <= (until ?? time));
};

/** The keys of all records of a user begin with this. */
export const ownerPrefix = (member: Id = storage.getMemberId()) => `fixPoint_${member}_`;

/** The open tasks of one project that the device stores for one of its users. */
export class FixPointOfflineStore {
  private constructor(
    private readonly owner: string,
    private readonly table: LocalTableBase<TaskTableRow>,
  ) {}

  static open = (projectId: Id = storage.loadProject()) => FixPointOfflineStore.openOf(`${ownerPrefix()}${projectId}`);

  private static async openOf(owner: string): Promise<FixPointOfflineStore> {
    return new FixPointOfflineStore(owner, new LocalTableBase<TaskTableRow>(owner, await database(), columns));
  }

  /** The stores of all projects in which the current user has recorded something, in this tenant or in any tenant. */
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

  /** If the tasks were never downloaded, an empty list does not mean that there are none. */
  isDownloaded = async (): Promise<boolean> => (await getItem(this.downloadKey())) !== null;

  async queryList(query: Record<string, unknown> = {}): Promise<Required<TaskPage>> {
    const [states, results] = [listed(query.state), listed(query.qualified)];
    // A task belongs to the day when it is due, whenever it was changed.
    const isDue = within(query.startDate, query.endDate);
    const isMade = within(query.createStartDate, query.createEndDate);
    const content = (await this.table.queryDataAll())
      .map((row) => shownTask(row, JSON.parse(row.item) as FixPointTask))
      .filter(({ taskEndDate, createTime }) => isDue(taskEndDate) && isMade(createTime))
      .filter((task) => isAmong(states, task.state) && isAmong(results, task.qualified))
      .sort((a, b) => (b.taskStartDate ?? 0) - (a.taskStartDate ?? 0) || Number(a.id) - Number(b.id));
    return { content, totalPages: 1 };
  }

  /** The tasks with a waiting record. */
  unsentTasks = async (): Promise<FixPointTask[]> => (await this.queryList()).content.filter(({ unsent }) => unsent);

  unsentOf = (id: Id): FixPointTask['unsent'] => {
    const row = this.table.query(String(id));
    return row?.saveInfo ? { problem: row.errorMsg ?? '' } : undefined;
  };

  /** The task as it was left on this device. A waiting record includes its photos. */
  async getFixPointInspectionDetail(id: Id): Promise<FixPointDetail | undefined> {
    const row = this.table.query(String(id));
    if (!row) return undefined;
    const task = shownTask(row, JSON.parse(row.detail || row.item) as FixPointDetail);
    const submission = row.saveInfo ? await getRecord<Submission>(this.recordKey(id, row.saveInfo)) : null;
    const props = submission && withNewKeys(submission.props);
    const result = props && isSubmitted(props) ? (props.qualified ? 'NORMAL' : 'NOT_NORMAL') : undefined;
    const shown = props ? { ...task, commitTime: undefined, result, ...props } : task;
    const kept = await getRecord<{ photos: { of: string; url: string }[] }>(this.photosKey(id));
    const withPicture = <File extends { objectId?: string }>(file: File) =>
      file.objectId ? { ...file, url: kept?.photos.find((photo) => photo.of === file.objectId)?.url } : file;
    return { ...shown, files: shown.files?.map(withPicture), videos: shown.videos?.map(withPicture) };
  }

  /** Stores a record until it can be sent. Returns false if the task is not on the device, or was already submitted. */
  saveFixPointInfoById = (submission: Submission): Promise<boolean> =>
    inTurn(async () => {
      const { inspectionId: id, props } = submission;
      const row = this.table.query(String(id));
      if (!row || shownTask(row, JSON.parse(row.item) as FixPointTask).committed) return false;
      const revision = randomKey();
      const submitState = isSubmitted(props) ? String(props.qualified) : '';
      const earlier = row.saveInfo ? await getRecord<Submission>(this.recordKey(id, row.saveInfo)) : undefined;
      const opened = row.errorMsg ? undefined : (earlier ?? submission).opened;
      await setRecord(this.recordKey(id, revision), { ...submission, opened, props: withNewKeys(props) });
      await this.change(id, { saveInfo: revision, submitState, errorMsg: '' });
      await removeRecord(this.recordKey(id, row.saveInfo));
      return true;
    });

  /** All waiting records, including refused ones. */
  getAsyncFixPointList = async (): Promise<WaitingVisit[]> =>
    (await this.table.queryDataAll('', `saveInfo <> ''`)).map(({ key, saveInfo, errorMsg, item }) => ({
      inspectionId: key,
      revision: saveInfo,
      problem: errorMsg ?? '',
      name: (JSON.parse(item) as FixPointTask).name ?? '',
    }));

  loadSubmission = ({ inspectionId, revision }: WaitingVisit) =>
    getRecord<Submission>(this.recordKey(inspectionId, revision));

  /** Runs a change of a record, unless the record was saved again meanwhile. */
  private ifUnchanged = (id: Id, revision: string, change: () => Promise<void>): Promise<void> =>
    inTurn(async () => {
      if (this.table.query(String(id))?.saveInfo === revision) await change();
    });

  /** Stores which photos are already on the server. */
  saveProgress = ({ inspectionId: id, revision }: WaitingVisit, submission: Submission): Promise<void> =>
    this.ifUnchanged(id, revision, () => setRecord(this.recordKey(id, revision), submission));

  /** Keeps a refused record, with the server's reason and its version of the task. */
  markRefused = ({ inspectionId: id, revision }: WaitingVisit, problem: string, task?: FixPointDetail): Promise<void> =>
    this.ifUnchanged(id, revision, () => {
      const text = task && JSON.stringify(task);
      return this.change(id, { errorMsg: problem, ...(text && { item: text, detail: text }) });
    });

  /** The records of a task that the user has sent from this device, until the task is submitted. */
  sentTexts = async (id: Id): Promise<string[]> =>
    (await getRecord<{ texts: string[] }>(this.sentKey(id)))?.texts ?? [];

  /** Notes a record before it is sent, because its reply may be lost. */
  noteSent = async ({ inspectionId: id, props }: Visit): Promise<void> =>
    setRecord(this.sentKey(id), { texts: [...new Set([...(await this.sentTexts(id)), textOf(props)])] }).catch(
      (error) => logError('a visit that is sent', error),
    );

  /** Called when the server has stored the record. A task that is not submitted yet stays, in the server's version. */
  markStored = ({ inspectionId: id, props }: Visit, revision = ''): Promise<void> => {
    // A download that is running may be about to add the task.
    stored.set(this.photosKey(id), { props, time: Date.now() });
    return this.ifUnchanged(id, revision, async () => {
      const row = this.table.query(String(id));
      if (!row || isSubmitted(props)) return this.remove(id, revision);
      const [item, detail] = [row.item, row.detail || row.item].map((text) =>
        JSON.stringify(withRecord(JSON.parse(text) as FixPointTask, props)),
      );
      // Its photos come with the next download.
      await this.change(id, { item, detail, saveInfo: '', submitState: '', errorMsg: '', updateTime: '' });
      await removeRecord(this.recordKey(id, revision));
    });
  };

  /** Discards a waiting record. */
  discard = (id: Id): Promise<void> =>
    inTurn(async () => {
      const revision = this.table.query(String(id))?.saveInfo ?? '';
      await this.change(id, { saveInfo: '', submitState: '', errorMsg: '' });
      await removeRecord(this.recordKey(id, revision));
    });

  private async remove(id: Id, revision = ''): Promise<void> {
    await this.table.delete(String(id));
    await Promise.all([this.recordKey(id, revision), this.photosKey(id), this.sentKey(id)].map(removeRecord));
  }

  /** Whether the device has the latest version of a task. */
  isCurrent({ id, updateTime }: FixPointTask): boolean {
    const row = this.table.query(String(id));
    return !!row?.detail && !!updateTime && row.updateTime === String(updateTime);
  }

  /** Stores copies of the photos of a task. The files at `path` are only temporary. */
  savePhotos = (id: Id, photos: readonly { objectId: string; path: string }[]): Promise<void> =>
    setRecord(this.photosKey(id), {
      photos: photos.map(({ objectId, path }) => ({ of: objectId, path, randomKey: `${id}-${md5(objectId)}` })),
    });

  /**
   * Replaces all tasks except those with a waiting record. A task without a new detail keeps its old one. The server was
   * asked for them at the time `since`, so they may lack the records that the user has sent later.
   */
  replace = (tasks: readonly { task: FixPointTask; detail?: FixPointDetail }[], since = Date.now()): Promise<void> =>
    inTurn(async () => {
      const kept = new Set(tasks.map(({ task }) => String(task.id)));
      for (const { key, saveInfo } of await this.table.queryDataAll()) {
        if (!saveInfo && !kept.has(key)) await this.remove(key);
      }
      for (const { task, detail } of tasks) {
        const key = String(task.id);
        const last = stored.get(this.photosKey(key));
        const later = last && last.time >= since ? last.props : undefined;
        if (later && isSubmitted(later)) continue;
        await this.table.updateData({
          ...(this.table.query(key) ?? { detail: '', updateTime: '', saveInfo: '', submitState: '', errorMsg: '' }),
          key,
          item: JSON.stringify(withRecord(task, later)),
          state: String(task.state ?? ''),
          ...(detail && {
            detail: JSON.stringify(withRecord(detail, later)),
            updateTime: later ? '' : String(task.updateTime ?? ''),
          }),
        });
      }
      await setItem(this.downloadKey(), String(Date.now()));
    });
}
