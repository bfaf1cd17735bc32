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

/** Where a task reads and writes. This belongs to its user and project, even if another user logs in meanwhile. */
export interface TaskPlace {
  projectId: Id;
  store: OfflineFileStore;
  database: OfflineFileDBManager;
}

interface FileTaskRecord extends Omit<TaskRow, 'state' | 'ctime' | 'mtime' | 'progress' | 'extData'> {
  state: TaskState;
  ctime: number | string;
  mtime: number | string;
  /** The number of transferred bytes. */
  progress: number;
  /** The number of all bytes, as soon as the transfer knows it. */
  length: number;
  extension?: string;
  digest?: string;
  /** If this is false, the task is not stored in the table. */
  needSaveTask?: boolean;
  extData: ExtData;
}

/** The data of a new task: a row of the table, or what a web page or the client requests. */
export type FileTaskData = { [Member in keyof FileTaskRecord]?: FileTaskRecord[Member] | string | null };

export const parseExtData = (extData: unknown): ExtData => {
  if (typeof extData !== 'string') return (extData as ExtData | null) ?? {};
  try {
    return (JSON.parse(extData) as ExtData | null) ?? {};
  } catch {
    // Web pages write these texts. An invalid one counts as empty.
    return {};
  }
};

const messageOf = (error: unknown): string =>
  (error instanceof Error ? error.message : String(error ?? '')) || t('执行失败，未知错误！');

/** The name of an event that a page may choose. The client's own events cannot be chosen. */
const topicOr = (name: unknown, usual: Topic): OwnTopic =>
  (typeof name === 'string' && pageTopic(name, 'send')) || ownTopic(usual);

/** Transfers one file between the device and a server. Subclasses know how, this class stores the state. */
export abstract class OfflineFileTask<Data extends ExtData = ExtData> {
  readonly state: FileTaskRecord;
  readonly extData: Data;
  protected canceled = false;
  /** The login for which the task runs. */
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

  /**
   * Throws if the task names a file or address that it may not use. Called with the complete task before it is stored.
   */
  check?(): void;

  /** The transfer itself. */
  protected abstract run(): Promise<void>;

  /** Runs the task once and stores the result. Rejects only if the callback throws after a failure. */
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

  /** Cancels the transfer. The task waits until it is started again. */
  stopTask(): void {
    this.canceled = true;
    this.task?.cancel?.();
  }

  /** Called when the task is deleted while it runs. */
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

  /** The callbacks for the transfer. */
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
    // A task that ends with the login continues when its user is back.
    const ended = this.login.isOwner() ? 'failed' : 'waiting';
    this.updateTask({ mtime: Date.now(), state: this.canceled ? 'stoped' : ended, error: message });
    this.task = undefined;
    this.error = undefined;
    await this.saveTask().catch((error) => logError('任务执行失败, 严重错误', error));
    this.publishState('error', { errorMessage: message });
  }

  /** Web pages also receive this event. It contains the fields of the record, without its secrets. */
  private publishState(kind: 'start' | 'finish' | 'error', data: object = {}): void {
    const record = { ...this.state, extData: withoutSecrets(this.extData), kind, ...data };
    emit(topicOr(this.extData.stateTopic, 'taskStateUpdate'), record);
  }
}
