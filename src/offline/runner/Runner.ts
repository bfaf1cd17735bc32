import { logError } from '#/core/log';
import { userFolder } from '../fileStore';

/** Told after every task whether it succeeded, and at the end with a text: all done, or tasks left waiting. */
export type Report = (ok: boolean, message?: string) => void;

export interface Work<Task> {
  /** The next task that waits for its turn. */
  next(): Task | undefined | Promise<Task | undefined>;
  /** Does a task, records how it ended, and says whether it succeeded. Afterwards the task no longer waits. */
  run(task: Task): Promise<boolean>;
}

/** Whose tasks a runner does. */
export interface Place {
  folder: string;
  /** Whether a task may begin now. Without it, only while the folder is the present one. */
  mayRun?: () => boolean;
}

/**
 * Runs tasks one at a time. It belongs to the user, tenant and project for whom it was made, or to whom `owner` names
 * the folder: when that changes, the task that is running may end, and no other begins before they are back.
 *
 * Keep one runner per folder (`onePerFolder`), and give tasks that an earlier run of the client left unfinished their
 * turn again when you make it.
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

  /** Whether its user, tenant and project are the present ones. */
  get isPresent(): boolean {
    return this.owner() === this.folder;
  }

  mayRun(): boolean {
    return this.place.mayRun?.() ?? this.isPresent;
  }

  /** Starts what waits, and resolves when nothing more can run. Where tasks are running already, they go on. */
  run(report?: Report): Promise<void> {
    if (report) this.reports.add(report);
    this.isWanted = true;
    this.running ??= this.runAll();
    return this.running;
  }

  /** Begins no further task until `resume`. */
  pause(): void {
    this.isPaused = true;
  }

  resume(): void {
    this.isPaused = false;
  }

  private async runAll(): Promise<void> {
    // Whoever asks for a run while the last look finds nothing, or hears of its end, would else wait for ever.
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

  /** Resolves to whether tasks are left that may not begin now. */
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
