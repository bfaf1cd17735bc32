import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { emit, type OwnTopic, ownTopic, pageTopic, type Topic } from '#/platform/events';
import type { TransferCallbacks } from '#/transport/uploads';
import { randomKey } from '../../projectQueues/randomKey';
import { serverRequests } from '../../projectQueues/serverRequests';
import type { OfflineFileDBManager } from '../database/OfflineFileDBManager';
import { type TaskRow, taskRow } from '../database/rows';
import { type ExtData, sealSecrets, withoutSecrets } from '../database/secretFields';
import type { OfflineFileStore } from '../store/OfflineFileStore';
import type { TaskState } from './states';

/** Where a task reads and writes: it stays with its user and project, whoever the client serves meanwhile. */
export interface TaskPlace {
  projectId: Id;
  store: OfflineFileStore;
  database: OfflineFileDBManager;
}

interface FileTaskRecord extends Omit<TaskRow, 'state' | 'ctime' | 'mtime' | 'progress' | 'extData'> {
  state: TaskState;
  ctime: number | string;
  mtime: number | string;
  /** Bytes done. */
  progress: number;
  /** All bytes, once a transfer has told. */
  length: number;
  extension?: string;
  digest?: string;
  /** False: the task leaves no row in the table. */
  needSaveTask?: boolean;
  extData: ExtData;
}

/** What makes a task: a row of the table, or what a web page or the client asks for. */
export type FileTaskData = { [Member in keyof FileTaskRecord]?: FileTaskRecord[Member] | string | null };

export const parseExtData = (extData: unknown): ExtData => {
  if (typeof extData !== 'string') return (extData as ExtData | null) ?? {};
  try {
    return (JSON.parse(extData) as ExtData | null) ?? {};
  } catch {
    // Pages write these texts; one that is no record says nothing.
    return {};
  }
};

const messageOf = (error: unknown): string =>
  (error instanceof Error ? error.message : String(error ?? '')) || t('执行失败，未知错误！');

/** Names of events that a page may choose; the client's own stay the client's. */
const topicOr = (name: unknown, usual: Topic): OwnTopic =>
  (typeof name === 'string' && pageTopic(name, 'send')) || ownTopic(usual);

/** Moves one file between the device and a server. Subclasses bring the way; this one keeps the books. */
export abstract class OfflineFileTask<Data extends ExtData = ExtData> {
  readonly state: FileTaskRecord;
  readonly extData: Data;
  protected canceled = false;
  /** The login for which it runs. */
  protected readonly login = serverRequests();
  /** The transfer in progress. */
  private task?: { cancel?(): void };
  private error?: unknown;

  constructor(
    protected readonly place: TaskPlace,
    data: FileTaskData,
    defaults: Partial<Data> = {},
  ) {
    this.extData = { ...defaults, ...parseExtData(data.extData) } as Data;
    const { id, extData: _, length, progress, ...given } = data;
    this.state = {
      ...(given as Partial<FileTaskRecord>),
      ...(taskRow({ ...given, id: id || randomKey() }) as TaskRow & { state: TaskState }),
      progress: Number(progress ?? 0),
      length: Number(length ?? 0),
      extData: this.extData,
    };
  }

  /** Throws when the task, complete as it will run, names what nobody may have. Asked before it is stored. */
  check?(): void;

  /** The transfer itself. */
  protected abstract run(): Promise<void>;

  /** Runs once and records how it went. Rejects only with what the callback throws after a failure. */
  async safeRun(callback?: (error?: unknown) => void): Promise<void> {
    try {
      await this.enter('running');
      this.publishState('start');
      await this.run();
      await this.enter('finished');
      this.publishState('finish');
      callback?.();
    } catch (thrown) {
      const error = thrown || this.error;
      await this.fail(messageOf(error));
      callback?.(error);
    }
  }

  /** Ends the transfer. The task waits until somebody starts it again. */
  stopTask(): void {
    this.canceled = true;
    this.task?.cancel?.();
  }

  /** The task was deleted while it runs. */
  forget(): void {
    this.state.needSaveTask = false;
    this.stopTask();
  }

  protected updateTask(fields: Partial<FileTaskRecord>): void {
    Object.assign(this.state, fields);
  }

  async saveTask(): Promise<void> {
    if (this.state.needSaveTask === false) return;
    await this.place.database.saveTask(await this.toStoreData());
  }

  /** The record as it is stored. */
  async toStoreData() {
    return { ...this.state, extData: JSON.stringify(await sealSecrets(this.extData)) };
  }

  /** Transfers report here. */
  readonly taskCallbackData = (): TransferCallbacks => ({
    checkCanceled: () => this.canceled,
    onStart: (job) => {
      this.task = job as { cancel?(): void };
    },
    onProgress: (done, total) => {
      this.updateTask({ progress: done, length: total });
      const { id, length, progress } = this.state;
      emit(topicOr(this.extData.progressTopic, 'taskProcessUpdate'), { id, length, progress });
    },
    onError: (error) => {
      this.error = error;
      return false;
    },
  });

  protected checkParam(name: string, value: unknown): void {
    if (!value) throw new Error(t('缺少参数：{{name}}', { name }));
  }

  private async enter(state: TaskState): Promise<void> {
    if (state === 'running') this.canceled = false;
    this.updateTask({ state, error: '', mtime: Date.now() });
    this.task = undefined;
    this.error = undefined;
    await this.saveTask();
  }

  private async fail(message: string): Promise<void> {
    logError(`file task ${this.state.taskType}`, message);
    // What ends with the login goes on when its user is back.
    const ended = this.login.isOwner() ? 'failed' : 'waiting';
    this.updateTask({ mtime: Date.now(), state: this.canceled ? 'stoped' : ended, error: message });
    this.task = undefined;
    this.error = undefined;
    await this.saveTask().catch((error) => logError('任务执行失败, 严重错误', error));
    this.publishState('error', { errorMessage: message });
  }

  /** Web pages hear this; they receive the members of the record itself, without its secrets. */
  private publishState(kind: 'start' | 'finish' | 'error', data: object = {}): void {
    const record = { ...this.state, extData: withoutSecrets(this.extData), kind, ...data };
    emit(topicOr(this.extData.stateTopic, 'taskStateUpdate'), record);
  }
}
