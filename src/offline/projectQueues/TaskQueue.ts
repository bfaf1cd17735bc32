import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { UserError } from '#/core/UserError';
import { emit, on, ownTopic } from '#/platform/events';
import { inOrder } from '#/platform/inOrder';
import { userFolder } from '../dataFolders';
import { type Place, type Report, Runner } from '../runner';
import { ItemStore } from './ItemStore';
import { type TaskItemState, TaskItemStates } from './states';
import type { TaskItem } from './TaskItem';

const { isEqual, all, taskPending, waiting, running, stoped, finished, failed } = TaskItemStates;

export type TaskQueueType = 'basicDataTask' | 'taskDataTask' | 'formDataTask' | 'fileDataTask' | 'billDataTask';

/** The data of the event that a queue emits after every change. */
export interface QueueChange<Item extends TaskItem = TaskItem> {
  /** Number of items. */
  badge: number;
  task: TaskQueue<Item>;
}

/** The event for changes in the current project's queue of this type. */
export const queueTopic = <Item extends TaskItem = TaskItem>(type: TaskQueueType) =>
  ownTopic<[change: QueueChange<Item>]>(`TaskQueueUpdate_${type}`);

interface QueueSettings<Item> {
  /** Does the work of one item, whose files belong in the folder `owner`. If this fails, the item has failed. */
  run(item: Item, owner: string): Promise<void>;
  /**
   * Whether the device still has the data of a finished item. Backups leave out what can be downloaded again, so a
   * phone restored from a backup has only the queue.
   */
  hasData?(item: Item, owner: string): Promise<boolean>;
  /** The state of an item whose work is done. */
  done?: TaskItemState;
  /** The state of an item whose work has failed with this error. It may be one that allows another attempt. */
  afterFailure?(error: unknown): TaskItemState;
  /** A running item cannot be deleted, for example because its form may have reached the server already. */
  keepsRunning?: boolean;
  /** Which items to delete when these are chosen. Others may be useless without them, or still need them. */
  deletedWith?(items: readonly Item[]): Item[];
  /** Called after every change, before the pages are informed. */
  onChange?(): void;
  /** Called at once with items that were deleted or whose work has ended, successfully or not. */
  onEnded?(items: Item[]): void;
  /** Called with items that were deleted or done successfully, after this was stored. */
  onStored?(items: Item[]): Promise<void>;
}

/**
 * The tasks of one kind for one user and project, which run one at a time. Get it from `TaskManager`. That an item
 * waits or runs is not stored: after a restart it has its earlier state again.
 */
export class TaskQueue<Item extends TaskItem = TaskItem> {
  taskItems: Item[] = [];

  private readonly runner: Runner<Item>;
  private readonly store: ItemStore<Item>;
  /** The earlier states of the items that wait or run now. */
  private readonly earlier = new WeakMap<Item, TaskItemState>();
  /** Items that the user is waiting for. They run before all others. */
  private readonly awaited = new WeakSet<Item>();
  /** Otherwise, the end of an item's work could overwrite the version that is just replacing the item. */
  private readonly turns = inOrder();
  private loading?: Promise<unknown>;

  constructor(
    readonly type: TaskQueueType,
    private readonly settings: QueueSettings<Item>,
    place?: Place,
  ) {
    const work = { next: () => this.nextTask(), run: (item: Item) => this.runItem(item) };
    this.runner = new Runner(work, userFolder, place);
    this.store = new ItemStore(this.owner, type);
  }

  /** The folder of the user and project to whom the queue belongs. */
  get owner(): string {
    return this.runner.folder;
  }

  /** Resolves when the items are loaded. They are read only once. */
  async load(): Promise<this> {
    this.loading ??= this.read();
    try {
      await this.loading;
    } catch (error) {
      this.loading = undefined;
      throw error;
    }
    return this;
  }

  private async read(): Promise<void> {
    const items = await this.store.load();
    const done = items.filter(({ taskItemState }) => isEqual(taskItemState, finished));
    const areHere = await Promise.all(done.map((item) => this.settings.hasData?.(item, this.owner) ?? true));
    const lost = done.filter((_item, index) => !areHere[index]);
    // A restored phone has lost all data. If only a few are missing, the server had refused them, which older clients
    // did not store.
    if (lost.length > done.length / 2) for (const item of lost) item.taskItemState = taskPending;
    this.taskItems = items;
  }

  /** Whether the user and project of this queue are still the current ones. */
  get isPresent(): boolean {
    return this.runner.isPresent;
  }

  get isRunning(): boolean {
    return this.runner.current !== undefined;
  }

  findTask(id: string): Item | null {
    return this.taskItems.find((item) => item.id === id) ?? null;
  }

  findTaskByDataKey(dataKey: string): Item | null {
    return this.taskItems.find((item) => item.dataKey === dataKey) ?? null;
  }

  loadTaskItems(state = all): Item[] {
    return isEqual(state, all) ? this.taskItems : this.taskItems.filter((item) => isEqual(item.taskItemState, state));
  }

  nextTask(): Item | undefined {
    const items = this.taskItems.filter((item) => isEqual(item.taskItemState, waiting));
    return items.find((item) => this.awaited.has(item)) ?? items[0];
  }

  /** Adds items at the end. An item with a known id replaces the earlier one. Resolves when they are stored. */
  async addTask(...items: Item[]): Promise<this> {
    await this.turns('items', async () => {
      await Promise.all(items.map((item) => this.store.save(item)));
      const given = new Map(items.map((item) => [item.id, item]));
      const kept = this.taskItems.map((item) => given.get(item.id) ?? item);
      this.taskItems = [...new Set([...kept, ...given.values()])];
    });
    this.sendChangedNotice();
    return this;
  }

  /** Stores the changes in an item, unless it was replaced or deleted meanwhile. */
  async saveTask(item: Item): Promise<this> {
    await this.turns('items', async () => {
      if (!this.taskItems.includes(item)) return;
      await this.store.save({ ...item, taskItemState: this.earlier.get(item) ?? item.taskItemState });
    });
    this.sendChangedNotice();
    return this;
  }

  /** The items to delete when these are chosen. */
  deletedWith(items: readonly Item[]): readonly Item[] {
    return this.settings.deletedWith?.(items) ?? items;
  }

  /** Whether an item is running, or an earlier version of it that was replaced meanwhile. */
  isRunningTask({ id }: { id: string }): boolean {
    return id === this.runner.current?.id;
  }

  private mayDelete = (item: { id: string }): boolean => !this.settings.keepsRunning || !this.isRunningTask(item);

  /** Deletes items, with those that cannot stay without them. The end of a deleted download is ignored. */
  async deleteTask(...items: Item[]): Promise<this> {
    const chosen = items.filter(this.mayDelete);
    if (!chosen.length && items.length) throw new UserError(t('任务正在执行，无法删除'));
    const ids = new Set(
      this.deletedWith(chosen)
        .filter(this.mayDelete)
        .map(({ id }) => id),
    );
    const removed = this.taskItems.filter(({ id }) => ids.has(id));
    // Remove them from the list first, so that none of them starts while the device deletes them.
    this.taskItems = this.taskItems.filter(({ id }) => !ids.has(id));
    try {
      await Promise.all([...ids].map((id) => this.store.remove(id)));
    } catch (error) {
      this.taskItems = [...removed, ...this.taskItems];
      throw error;
    } finally {
      this.sendChangedNotice();
    }
    this.settings.onEnded?.(removed);
    await this.settings.onStored?.(removed);
    return this;
  }

  /** Deletes the items in a state, or all items. */
  async clearTask(state?: TaskItemState): Promise<this> {
    const items = this.loadTaskItems(state).filter(this.mayDelete);
    return items.length ? this.deleteTask(...items) : this;
  }

  /** Starts the waiting items. Resolves when no more can run. `report` is called after every item and at the end. */
  async run(report?: Report): Promise<void> {
    await this.runner.run(report);
    if (!this.runner.mayRun()) this.resetWaiting();
  }

  /** Starts all items in a state, even if they have failed or were done before. */
  async startAllTask(state: TaskItemState, report?: Report): Promise<this> {
    return this.start(this.loadTaskItems(state), report);
  }

  /** Starts an item again. Resolves to null if the queue does not contain it. */
  async startTask({ id }: Pick<Item, 'id'>, report?: Report, isAwaited = false): Promise<true | null> {
    const item = this.findTask(id);
    if (!item) return null;
    if (isAwaited) this.awaited.add(item);
    this.start([item], report);
    return true;
  }

  /** Records how the work on an item has ended. Pages that send forms themselves call this, too. */
  async endTask(item: Item, error?: unknown): Promise<void> {
    const message = error instanceof Error ? error.message : '';
    const { done = finished, afterFailure = () => failed } = this.settings;
    this.settle(item, error ? afterFailure(error) : done);
    Object.assign(item, { mtime: Date.now(), errorMsg: error ? message || t('任务执行失败！') : undefined });
    this.settings.onEnded?.([item]);
    // The result is valid even if it cannot be stored.
    await this.storeEnd(item, !error).catch((reason) => logError('task queue', reason));
  }

  /** Starts no further item, and stops the waiting ones in this state. The running item continues. */
  async stopAllTask(state: TaskItemState): Promise<this> {
    this.runner.pause();
    return this.stop(this.loadTaskItems(state));
  }

  async stopTask({ id }: Pick<Item, 'id'>): Promise<null> {
    this.stop(this.taskItems.filter((item) => item.id === id));
    return null;
  }

  /** Informs the pages that the queue has changed, unless they show another project by now. */
  sendChangedNotice(): void {
    this.settings.onChange?.();
    if (!this.isPresent) return;
    const change: QueueChange<Item> = { badge: this.taskItems.length, task: this };
    emit(queueTopic<Item>(this.type), change);
  }

  /** Returns a function that removes the listener. */
  addListenerNoticeChange(listener: (change: QueueChange<Item>) => void): () => void {
    return on(queueTopic<Item>(this.type), listener);
  }

  private start(items: Item[], report?: Report): this {
    for (const item of items) {
      if (item === this.runner.current || isEqual(item.taskItemState, waiting)) continue;
      if (!this.earlier.has(item)) this.earlier.set(item, item.taskItemState);
      Object.assign(item, { taskItemState: waiting, mtime: Date.now() });
    }
    this.sendChangedNotice();
    this.runner.resume();
    this.run(report).catch((error) => logError('task queue', error));
    return this;
  }

  private stop(items: Item[]): this {
    for (const item of items) {
      if (isEqual(item.taskItemState, waiting)) Object.assign(item, { taskItemState: stoped, mtime: Date.now() });
    }
    this.sendChangedNotice();
    return this;
  }

  /** The user has left the project. The waiting items must be started again when the user is back. */
  private resetWaiting(): void {
    for (const item of this.taskItems) {
      if (item !== this.runner.current) this.settle(item, this.earlier.get(item) ?? item.taskItemState);
    }
  }

  private settle(item: Item, state: TaskItemState): void {
    item.taskItemState = state;
    this.earlier.delete(item);
    this.awaited.delete(item);
  }

  private async runItem(item: Item): Promise<boolean> {
    item.taskItemState = running;
    this.sendChangedNotice();
    const error = await this.settings.run(item, this.owner).then(
      () => undefined,
      (reason: unknown) => reason ?? new Error(),
    );
    // Work that was interrupted because the user has left the project has not failed.
    if (error && !this.runner.mayRun()) {
      this.settle(item, this.earlier.get(item) ?? item.taskItemState);
      return false;
    }
    if (error) logError('任务执行出错', error);
    if (error && (await this.isDoneElsewhere(item))) return true;
    await this.endTask(item, error);
    return !error;
  }

  /** Another window of the user may have finished the item already and deleted its files. */
  private async isDoneElsewhere(item: Item): Promise<boolean> {
    const { done = finished } = this.settings;
    if (isEqual(this.earlier.get(item), done)) return false;
    const stored = await this.store.read(item.id).catch(() => item);
    if (stored && !isEqual(stored.taskItemState, done)) return false;
    this.settle(item, done);
    if (stored) Object.assign(item, stored);
    else this.taskItems = this.taskItems.filter((one) => one !== item);
    this.sendChangedNotice();
    return true;
  }

  private async storeEnd(item: Item, ok: boolean): Promise<void> {
    await this.saveTask(item);
    // The item may have been replaced meanwhile by another one that still has to run.
    if (ok && this.taskItems.includes(item)) await this.settings.onStored?.([item]);
  }
}
