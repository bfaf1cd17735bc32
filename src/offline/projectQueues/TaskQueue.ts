import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { emit, on, ownTopic } from '#/platform/events';
import { userFolder } from '../fileStore';
import { type Place, type Report, Runner } from '../runner';
import { ItemStore } from './ItemStore';
import { type TaskItemState, TaskItemStates } from './states';
import type { TaskItem } from './TaskItem';

const { isEqual, all, taskPending, waiting, running, stoped, finished, failed } = TaskItemStates;

export type TaskQueueType = 'basicDataTask' | 'taskDataTask' | 'formDataTask' | 'fileDataTask' | 'billDataTask';

/** What the event of a queue carries after every change. */
export interface QueueChange<Item extends TaskItem = TaskItem> {
  /** Number of items. */
  badge: number;
  task: TaskQueue<Item>;
}

/** Tells of every change of the present queue of a type. */
export const queueTopic = <Item extends TaskItem = TaskItem>(type: TaskQueueType) =>
  ownTopic<[change: QueueChange<Item>]>(`TaskQueueUpdate_${type}`);

interface QueueSettings<Item> {
  /** Does the work of one item, for whose files `owner` is the folder; a failure fails the item. */
  run(item: Item, owner: string): Promise<void>;
  /**
   * Whether the device still has what an item has brought: backups leave out what can be downloaded again, and a phone that
   * was restored from one has the queue alone.
   */
  isHere?(item: Item, owner: string): Promise<boolean>;
  /** The state of an item whose work is done. */
  done?: TaskItemState;
  /** The state of an item whose work has failed for this reason: it may wait for a next try. */
  afterFailure?(error: unknown): TaskItemState;
  /** Which items go when these are deleted: others may mean nothing without them, or still need them. */
  goingWith?(items: readonly Item[]): Item[];
  /** Hears of every change before the pages do. */
  onChange?(): void;
  /** Hears at once of items whose work has ended, well or not, and of deleted ones. */
  onOver?(items: Item[]): void;
  /** Hears of items that were done, once that is stored, and of deleted ones. */
  onEnd?(items: Item[]): Promise<void>;
}

/**
 * The ordered work of one kind for one user and project, done one item at a time. Get it from `TaskManager`. That an
 * item waits or runs is known to the running client only: after a restart it is as it was before.
 */
export class TaskQueue<Item extends TaskItem = TaskItem> {
  taskItems: Item[] = [];

  private readonly runner: Runner<Item>;
  private readonly store: ItemStore<Item>;
  /** States of the items that wait or run, from before they were started. */
  private readonly earlier = new WeakMap<Item, TaskItemState>();
  /** Their user waits for these, so that they go before all others. */
  private readonly awaited = new WeakSet<Item>();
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

  /** The folder of the user and project whose queue this is. */
  get owner(): string {
    return this.runner.folder;
  }

  /** Resolves when the items are there; they are read once. */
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
    const areHere = await Promise.all(done.map((item) => this.settings.isHere?.(item, this.owner) ?? true));
    const lost = done.filter((_item, index) => !areHere[index]);
    // What is lost is so together. A few that are missing were refused, which earlier clients have not noted.
    if (lost.length > done.length / 2) for (const item of lost) item.taskItemState = taskPending;
    this.taskItems = items;
  }

  /** Whether the user is still where he was when he asked for this queue. */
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

  /** Adds items at the end; one with a known id takes the place of the earlier one. They are stored when this resolves. */
  async addTask(...items: Item[]): Promise<this> {
    await Promise.all(items.map((item) => this.store.save(item)));
    const given = new Map(items.map((item) => [item.id, item]));
    const kept = this.taskItems.map((item) => given.get(item.id) ?? item);
    this.taskItems = [...new Set([...kept, ...given.values()])];
    this.sendChangedNotice();
    return this;
  }

  /** Stores what has changed in an item. */
  async saveTask(item: Item): Promise<this> {
    await this.store.save({ ...item, taskItemState: this.earlier.get(item) ?? item.taskItemState });
    this.sendChangedNotice();
    return this;
  }

  /** What goes when items are deleted. */
  goingWith(items: readonly Item[]): readonly Item[] {
    return this.settings.goingWith?.(items) ?? items;
  }

  /** Removes items, but never the one that is running: its form may have reached the server already. */
  async deleteTask(...items: Item[]): Promise<this> {
    const isIdle = ({ id }: Item) => id !== this.runner.current?.id;
    const idle = items.filter(isIdle);
    if (!idle.length && items.length) throw new Error(t('任务正在执行，无法删除'));
    const ids = new Set(
      this.goingWith(idle)
        .filter(isIdle)
        .map(({ id }) => id),
    );
    const removed = this.taskItems.filter(({ id }) => ids.has(id));
    // First, so that none of them gets its turn while the device deletes them.
    this.taskItems = this.taskItems.filter(({ id }) => !ids.has(id));
    try {
      await Promise.all([...ids].map((id) => this.store.remove(id)));
    } catch (error) {
      this.taskItems = [...removed, ...this.taskItems];
      throw error;
    } finally {
      this.sendChangedNotice();
    }
    this.settings.onOver?.(removed);
    await this.settings.onEnd?.(removed);
    return this;
  }

  /** Removes the items in a state; without one, all. */
  async clearTask(state?: TaskItemState): Promise<this> {
    const items = this.loadTaskItems(state).filter((item) => item !== this.runner.current);
    return items.length ? this.deleteTask(...items) : this;
  }

  /** Begins what waits. Resolves when nothing more can run; `report` hears of every item and of the end. */
  async run(report?: Report): Promise<void> {
    await this.runner.run(report);
    if (!this.runner.mayRun()) this.putBack();
  }

  /** Starts all items in a state, also those that failed or were done before. */
  async startAllTask(state: TaskItemState, report?: Report): Promise<this> {
    return this.start(this.loadTaskItems(state), report);
  }

  /** Starts one item again; null when the queue does not hold it. */
  async startTask({ id }: Pick<Item, 'id'>, report?: Report, isAwaited = false): Promise<true | null> {
    const item = this.findTask(id);
    if (!item) return null;
    if (isAwaited) this.awaited.add(item);
    this.start([item], report);
    return true;
  }

  /** Records how the work on an item has ended; forms may also be sent by their pages. */
  async endTask(item: Item, error?: unknown): Promise<void> {
    const message = error instanceof Error ? error.message : '';
    const { done = finished, afterFailure = () => failed } = this.settings;
    this.settle(item, error ? afterFailure(error) : done);
    Object.assign(item, { mtime: Date.now(), errorMsg: error ? message || t('任务执行失败！') : undefined });
    this.settings.onOver?.([item]);
    // The work is done or not, whether or not this can be stored.
    await this.storeEnd(item, !error).catch((reason) => logError('task queue', reason));
  }

  /** Begins no further item, and takes those in the state out of their turn. The one that is running ends. */
  async stopAllTask(state: TaskItemState): Promise<this> {
    this.runner.pause();
    return this.stop(this.loadTaskItems(state));
  }

  async stopTask({ id }: Pick<Item, 'id'>): Promise<null> {
    this.stop(this.taskItems.filter((item) => item.id === id));
    return null;
  }

  /** Tells the pages to draw the queue anew, unless they show another project by now. */
  sendChangedNotice(): void {
    this.settings.onChange?.();
    if (!this.isPresent) return;
    const change: QueueChange<Item> = { badge: this.taskItems.length, task: this };
    emit(queueTopic<Item>(this.type), change);
  }

  /** The result ends it. */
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

  /** The user has gone elsewhere; what waits here has to be started anew when he is back. */
  private putBack(): void {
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
    // What breaks off because the user has gone elsewhere has not failed.
    if (error && !this.runner.mayRun()) {
      this.settle(item, this.earlier.get(item) ?? item.taskItemState);
      return false;
    }
    if (error) logError('任务执行出错', error);
    if (error && (await this.isDoneElsewhere(item))) return true;
    await this.endTask(item, error);
    return !error;
  }

  /** Another window of the user may have been faster, and has taken the item's files away since. */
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
    // Somebody may have put another one in its place meanwhile, which is still to be done.
    if (!this.taskItems.includes(item)) return;
    await this.saveTask(item);
    if (ok) await this.settings.onEnd?.([item]);
  }
}
