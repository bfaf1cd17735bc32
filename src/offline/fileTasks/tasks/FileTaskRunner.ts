import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { Runner } from '../../runner';
import { type TaskRow, taskRow } from '../database/rows';
import { openSecrets } from '../database/secretFields';
import { createTask } from './FileTaskFactory';
import { type FileTaskData, type OfflineFileTask, parseExtData, type TaskPlace } from './OfflineFileTask';
import type { TaskState } from './states';

const unknownType = ({ taskType }: FileTaskData) => new Error(`${t('未知的任务类型')}：${taskType ?? ''}`);

/** Runs the waiting file tasks of one user and project, one at a time, the oldest first. */
export class FileTaskRunner {
  private current?: OfflineFileTask;
  /** Set if the result of a task could not be stored, because the task would otherwise run again and again. */
  private isStuck = false;
  private readonly runner = new Runner<TaskRow>({
    next: async () => (this.isStuck ? undefined : ((await this.place.database.queryNextTask('waiting')) ?? undefined)),
    run: (row) => this.runOne(row),
  });

  constructor(private readonly place: TaskPlace) {}

  /** Stores a new or changed task, which then waits for its turn. */
  async startTask(data: FileTaskData): Promise<TaskRow> {
    const task = createTask(this.place, { ...data, state: 'waiting' });
    if (!task) throw unknownType(data);
    task.check?.();
    const row = taskRow(await task.toStoreData());
    await this.place.database.saveTask(row);
    return row;
  }

  run(): void {
    this.isStuck = false;
    this.runner.run().catch((error) => logError('file tasks', error));
  }

  isRunning(): boolean {
    return this.current !== undefined;
  }

  /** Lets the stopped tasks of a module wait for their turn again. Without a module, those of all modules. */
  async startAllTask(moduleCode?: string): Promise<void> {
    await this.move(['stoped', 'paused'], 'waiting', moduleCode);
  }

  async stopAllTask(moduleCode?: string): Promise<void> {
    await this.move(['waiting'], 'stoped', moduleCode);
    if (!moduleCode || this.current?.state.moduleCode === moduleCode) this.current?.stopTask();
  }

  /** For tasks that were interrupted by the end of the client. */
  resetAllTask(): Promise<void> {
    return this.move(['running'], 'waiting');
  }

  /** Cancels the running task if its row is gone, so that it does not store itself again. */
  async dropDeleted(): Promise<void> {
    const { current } = this;
    if (current && !(await this.place.database.queryTask({ id: current.state.id }))) current.forget();
  }

  private async move(from: TaskState[], to: TaskState, moduleCode?: string): Promise<void> {
    for (const state of from) await this.place.database.updateTaskState(state, to, moduleCode);
  }

  private async runOne(row: TaskRow): Promise<boolean> {
    const { database } = this.place;
    try {
      const task = await this.open(row);
      this.current = task;
      await task.safeRun();
      return task.state.state === 'finished';
    } catch (error) {
      logError('file task', error);
      await database.saveTask({ ...row, state: 'failed', error: error instanceof Error ? error.message : '' });
      return false;
    } finally {
      this.current = undefined;
      this.isStuck = (await database.queryTask(row))?.state === 'waiting';
    }
  }

  private async open(row: TaskRow): Promise<OfflineFileTask> {
    const extData = await openSecrets(parseExtData(row.extData)).catch((error) => {
      logError('passes of a file task', error);
      throw new Error(t('任务的访问凭证已失效，请重新添加任务'));
    });
    const task = createTask(this.place, { ...row, extData });
    if (!task) throw unknownType(row);
    return task;
  }
}
