import { logError } from '#/core/log';
import { userFolder } from '../dataFolders';

/** Called after every task with its success, and at the end with a text: all are done, or some are still waiting. */
export type Report = (ok: boolean, message?: string) => void;

export interface Work<Task> {
  /** The next waiting task. */
  next(): Task | undefined | Promise<Task | undefined>;
  /** Runs a task, records the result, and resolves to whether it succeeded. Afterwards the task no longer waits. */
  run(task: Task): Promise<boolean>;
}

/** Which tasks a runner runs, and when. */
export interface Place {
  folder: string;
  /** Whether a task may start now. By default, only while the folder is the current one. */
  mayRun?: () => boolean;
}

/**
 * Runs tasks one at a time. A runner belongs to the user, tenant and project that are current when it is created, or to
 * the folder that `owner` returns. If these change, the running task may finish, but no other starts until they are
 * current again. Keep one runner per folder (`onePerFolder`), and when creating it, queue the tasks again that an
 * earlier run of the client left unfinished.
 */
export class Runner<Task> {
  readonly folder: string;
  /** The task that is running. */
  current?: Task;
  isPaused = false;

  private readonly reports = new Set<Report>();
  private running?: Promise<void>;
  private isWanted = false;

  constructor(
    private readonly work: Work<Task>,
    private readonly owner = userFolder,
    private readonly place: Place = { folder: owner() },
  ) {
    this.folder = place.folder;
  }

  /** Whether its user, tenant and project are the current ones. */
  get isPresent(): boolean {
    return this.owner() === this.folder;
  }

  mayRun(): boolean {
    return this.place.mayRun?.() ?? this.isPresent;
  }

  /** Starts the waiting tasks, and resolves when no more can run. Running tasks continue. */
  run(report?: Report): Promise<void> {
    if (report) this.reports.add(report);
    this.isWanted = true;
    this.running ??= this.runAll();
    return this.running;
  }

  /** Starts no further task until `resume` is called. */
  pause(): void {
    this.isPaused = true;
  }

  resume(): void {
    this.isPaused = false;
  }

  private async runAll(): Promise<void> {
    // `run` may be called again during the last check or while the end is reported. Without the loop, that caller would
    // wait forever.
    try {
      while (this.isWanted) {
        this.isWanted = false;
        const left = await this.runWaiting();
        if (!this.isWanted) this.end(left);
      }
    } finally {
      this.running = undefined;
    }
  }

  /** Resolves to whether there are waiting tasks that may not start now. */
  private async runWaiting(): Promise<boolean> {
    for (;;) {
      const task = await this.work.next();
      if (task === undefined) return false;
      if (this.isPaused || !this.mayRun()) return true;
      this.current = task;
      const ok = await this.work.run(task).catch((error) => {
        logError('task', error);
        return false;
      });
      this.current = undefined;
      for (const report of this.reports) report(ok);
    }
  }

  private end(left: boolean): void {
    const reports = [...this.reports];
    this.reports.clear();
    for (const report of reports) report(!left, left ? '任务暂停' : '操作完成');
  }
}
