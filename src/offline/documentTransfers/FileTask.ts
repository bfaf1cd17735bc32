import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { emit, on, ownTopic } from '#/platform/events';
import { fetchState, type NetworkState, onChange } from '#/platform/network';
import { onAppState } from '#/platform/shell';
import { lockName } from '#/platform/window/windowLock';
import { isClientOffline } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import { isUnanswered } from '#/transport/RequestError';
import type { TransferCallbacks } from '#/transport/uploads';
import { tenantFolder } from '../dataFolders';
import { ItemStore } from '../projectQueues/ItemStore';
import { randomKey } from '../projectQueues/randomKey';
import { onePerFolder, Runner } from '../runner';
import { askForMobileData, type MobileDataAnswer } from './askForMobileData';
import {
  type FileTaskItem,
  isFinished,
  isRunning,
  isWaiting,
  TASK_ITEM_STATUS,
  type TransferState,
} from './FileTaskItem';
import {
  type DownloadedFile,
  documentTransport,
  dropSource,
  keepSource,
  type TransferSource,
  type Transport,
} from './transferFile';

const { waiting, pending, stoped, finished, failed, uploading, downloading } = TASK_ITEM_STATUS;

/** The name of the lock that is held by the window that moves the files of a queue. */
export const transferLockName = (folder: string, queue: string): string => `transfers ${folder} ${queue}`;

/** Every list of documents loads again after this event. */
export const documentsChanged = ownTopic('documentsChanged');

type Given = 'containerId' | 'workspaceId' | 'projectId' | 'baseUrl' | 'moduleCode' | 'folderName';
/** Where files go to or come from. Files that were selected together have the same `choice`. */
export type TransferPlace = Pick<FileTaskItem, Given> & { choice?: string };

/**
 * The user wants the transfer now, on any connection. If it can cost money, the question about mobile data is asked
 * again.
 */
const allowAnyConnection = (item: FileTaskItem, choice: string): void => {
  delete item.wifiOnly;
  item.choice = choice;
};

/** The current transfer, and how to cancel it. */
interface Run {
  item: FileTaskItem;
  isCanceled: boolean;
  cancel?: () => void;
}

const stored = (item: FileTaskItem) => ({ ...item, id: item.randomKey });
const hasNoReply = (item: FileTaskItem) => Boolean(item.isUnheard) && item.taskState === failed;

/** A transfer that was running when the client ended has to start again. */
const restored = ({ id: _, ...item }: FileTaskItem & { id: string }): FileTaskItem => ({
  ...item,
  choice: item.choice ?? item.randomKey,
  taskState: isRunning(item) || hasNoReply(item) ? waiting : item.taskState,
});

/**
 * The transfers between the device and the document store that a user has started. They run one at a time and in order.
 * Transfers that a restart or a lost network interrupts start again by themselves.
 */
export class FileTask {
  taskItems: FileTaskItem[] = [];

  private readonly runner: Runner<FileTaskItem>;
  private readonly items: ItemStore<FileTaskItem & { id: string }>;
  private current?: Run;
  private loading?: Promise<void>;
  /** The user's answers for the current mobile connection, by the choice of files. */
  private readonly answers = new Map<string, MobileDataAnswer>();
  /** The choice of files about which the user is being asked. */
  private asking?: string;
  private isCutOff = false;
  /** Lets another window of the same user move the files. Undefined while this window does not move them. */
  private releaseLock?: () => void;
  /** The number of requested runs that have not ended. */
  private openRuns = 0;
  private networkTimer?: ReturnType<typeof setTimeout>;
  private networkType?: NetworkState['type'];

  constructor(private readonly transport: Transport = documentTransport()) {
    this.runner = new Runner({ next: () => this.nextTask(), run: (item) => this.runItem(item) }, transport.owner);
    this.items = new ItemStore(this.runner.folder, transport.queue);
    onChange((state) => this.onNetworkChange(state));
    // The user may have left the offline mode without any change of the network.
    on('mainRefresh', () => this.loading && this.startWaiting());
  }

  /** Resolves when the earlier transfers are loaded. */
  load(): Promise<void> {
    this.loading ??= this.items
      .load()
      .then((items) => {
        this.taskItems = [...items.map(restored), ...this.taskItems];
        return this.dropSources();
      })
      .catch((error) => {
        this.loading = undefined;
        throw error;
      });
    return this.loading;
  }

  isRunning(): boolean {
    return this.current !== undefined;
  }

  /** The transfers that run or wait for their turn. */
  runningTaskInfo(): FileTaskItem[] {
    return this.taskItems.filter((item) => isRunning(item) || isWaiting(item));
  }

  findTaskItem(key: string): FileTaskItem | undefined {
    return this.taskItems.find((item) => item.randomKey === key);
  }

  /** The last transfer of a file. */
  findTaskByFileId(fileId: Id, type: FileTaskItem['type'] = 'download', containerId?: Id): FileTaskItem | undefined {
    return this.taskItems.findLast(
      (item) =>
        item.type === type &&
        sameId(item.fileId, fileId) &&
        (containerId === undefined || sameId(item.containerId, containerId)),
    );
  }

  /** The path of a downloaded revision on this device. */
  isDownload(file: DownloadedFile): Promise<string | null> {
    return this.transport.find(file);
  }

  /** Returns undefined if the same file is already on its way to the same folder. */
  async addUploadTask(
    source: TransferSource & { length: number },
    place: TransferPlace & { parentId: Id; keepsOthers?: boolean },
  ): Promise<FileTaskItem | undefined> {
    await this.load();
    const { name, length: size } = source;
    const same = this.runningTaskInfo().find(
      (item) =>
        item.type === 'upload' &&
        item.name === name &&
        item.size === size &&
        sameId(item.containerId, place.containerId) &&
        sameId(item.parentId, place.parentId),
    );
    if (same) return undefined;
    const item: FileTaskItem = { ...this.newItem({ ...place, type: 'upload', name, size }), hasSource: true };
    try {
      await keepSource(source, item);
      return await this.add(item);
    } catch (error) {
      await dropSource(item);
      throw error;
    }
  }

  /** The transfer of a file. It starts again, unless this revision is on the device or on its way. */
  async addDownloadTask(
    file: Required<Pick<FileTaskItem, 'name' | 'size' | 'fileId' | 'versionIndex'>>,
    place: TransferPlace,
  ): Promise<{ item: FileTaskItem; isNew: boolean }> {
    await this.load();
    const known = this.findTaskByFileId(file.fileId, 'download', place.containerId);
    const isSame = known?.versionIndex === file.versionIndex;
    if (known && isSame) {
      const isOnItsWay = isRunning(known) || isWaiting(known);
      if (isOnItsWay || (isFinished(known) && (await this.isDownload(known)))) return { item: known, isNew: false };
    }
    // An earlier revision is used until the new one has arrived.
    if (known && (isSame || !isFinished(known))) await this.deleteTask(known);
    const item = await this.add(this.newItem({ ...place, ...file, type: 'download' }));
    return { item, isNew: true };
  }

  /**
   * Starts the waiting transfers. If the user has not answered the question about mobile data yet, it is asked again,
   * because another dialog may have replaced it. The files of one `choice` share one question.
   */
  runTask(choice?: string): void {
    if (this.asking !== choice) this.asking = undefined;
    this.startWaiting();
  }

  /** Restarts all transfers that are not finished. */
  async runTaskAll(): Promise<void> {
    const press = randomKey();
    const resting = this.taskItems.filter((item) => !isFinished(item) && !isRunning(item));
    for (const item of resting) allowAnyConnection(item, `${press} ${item.type}`);
    await this.setStates(resting, waiting);
    this.runTask();
  }

  /** Stops all running and waiting transfers until the user starts them again. */
  async stopTask(): Promise<void> {
    // First the current one, so that it does not arrive while the others are stored.
    this.interrupt(stoped);
    await this.setStates(this.taskItems.filter(isWaiting), stoped);
  }

  /** Starts a stopped transfer, or stops one that runs or waits. With `stopOnly`, this never starts one. */
  async changeState({ randomKey: key }: Pick<FileTaskItem, 'randomKey'>, stopOnly = false): Promise<void> {
    const item = this.findTaskItem(key);
    if (!item || isFinished(item)) return;
    allowAnyConnection(item, randomKey());
    if (isRunning(item)) this.interrupt(stoped);
    else if (isWaiting(item)) await this.setState(item, pending);
    else if (!stopOnly) await this.setState(item, waiting);
    this.runTask();
  }

  /** Removes a transfer from the list and cancels it. */
  async deleteTask(item: FileTaskItem): Promise<void> {
    this.taskItems = this.taskItems.filter((one) => one !== item);
    if (item === this.current?.item) this.interrupt(stoped);
    if (item.hasSource) await dropSource(item);
    await this.items.remove(item.randomKey);
    this.notify(null);
  }

  /** Removes the finished transfers from the list, or all others. Downloaded files stay on the device. */
  async clearAll(done: boolean): Promise<void> {
    // All at once, so that none of them is sent while the others are deleted from the disk.
    const cleared = this.taskItems.filter((item) => isFinished(item) === done);
    await Promise.all(cleared.map((item) => this.deleteTask(item)));
  }

  private newItem(given: Pick<FileTaskItem, 'type' | 'name' | 'size'> & TransferPlace): FileTaskItem {
    const key = randomKey();
    const { choice = key, ...rest } = given;
    return { ...rest, choice, randomKey: key, taskState: waiting, progress: 0, updateTime: Date.now() };
  }

  /** The transfer is added to the list after it is stored on disk. */
  private async add(item: FileTaskItem): Promise<FileTaskItem> {
    await this.save(item);
    const known = this.findTaskItem(item.randomKey);
    if (!known) this.taskItems.push(item);
    return known ?? item;
  }

  private startWaiting(): void {
    this.openRuns += 1;
    // If another file is on its way, the question about mobile data is asked now, and not when that file has arrived.
    if (this.current) this.nextTask().catch((error) => logError('document transfers', error));
    this.runner
      .run()
      .catch((error) => logError('document transfers', error))
      .finally(() => {
        this.openRuns -= 1;
        if (this.openRuns) return;
        this.releaseLock?.();
        this.releaseLock = undefined;
      });
  }

  /**
   * Only one of several windows moves the files. It may have finished transfers that still wait according to this one.
   */
  private async takeLock(): Promise<boolean> {
    if (this.releaseLock) return true;
    this.releaseLock = await lockName(transferLockName(this.runner.folder, this.transport.queue));
    if (!this.releaseLock) {
      this.checkNetworkLater();
      return false;
    }
    // While the disk is read, the user may add, start, stop or remove transfers. For these, this window is right.
    const waited = new Map(this.taskItems.map((item) => [item.randomKey, isWaiting(item)]));
    const stillWaits = (item: FileTaskItem) => waited.get(item.randomKey) && isWaiting(item);
    const onDisk = new Map((await this.items.load()).map((item) => [item.randomKey, restored(item)]));
    this.taskItems = this.taskItems.filter((item) => !stillWaits(item) || onDisk.has(item.randomKey));
    for (const [key, item] of onDisk) {
      const known = this.findTaskItem(key);
      if (!known && !waited.has(key)) this.taskItems.push(item);
      else if (known && stillWaits(known)) Object.assign(known, item);
    }
    this.notify(null);
    return true;
  }

  /**
   * The offline mode of a project does not matter: transfers for other projects continue, and the files are useful
   * offline.
   */
  private mayRun(): boolean {
    return this.runner.isPresent && !this.isCutOff && !isClientOffline();
  }

  private async nextTask(): Promise<FileTaskItem | undefined> {
    if (!this.mayRun() || !this.taskItems.some(isWaiting) || !(await this.takeLock())) return undefined;
    const { type } = await fetchState();
    this.noteNetworkType(type);
    await this.applyAnswers();
    // Meanwhile some transfers may have been stopped or deleted, or the user may have left.
    const items = this.mayRun() ? this.taskItems.filter(isWaiting) : [];
    if (type !== 'cellular') return items[0];
    const mayUseMobileData = ({ choice }: FileTaskItem) => this.answers.get(choice) === 'goOn';
    const undecided = items.find((item) => !item.wifiOnly && !mayUseMobileData(item));
    if (undecided) this.ask(undecided);
    return items.find(mayUseMobileData);
  }

  /** Files that were selected together get the same answer, even those that are queued later. */
  private async applyAnswers(): Promise<void> {
    for (const item of this.taskItems.filter((one) => isWaiting(one) && !one.wifiOnly)) {
      const answer = this.answers.get(item.choice);
      if (answer === 'cancel') await this.deleteTask(item);
      else if (answer === 'waitForWifi') {
        item.wifiOnly = true;
        await this.setState(item, waiting);
      }
    }
  }

  private ask({ choice }: FileTaskItem): void {
    if (this.asking) return;
    this.asking = choice;
    const items = this.taskItems.filter((item) => isWaiting(item) && item.choice === choice);
    askForMobileData(items, (answer) => {
      this.asking = undefined;
      // The user may have logged out while the dialog was open.
      if (!this.runner.isPresent) return;
      this.answers.set(choice, answer);
      this.startWaiting();
    });
  }

  private async runItem(item: FileTaskItem): Promise<boolean> {
    const run: Run = { item, isCanceled: false };
    this.current = run;
    let wasAway = false;
    const stopLooking = onAppState(() => {
      wasAway = true;
    });
    Object.assign(item, { progress: 0, error: undefined, isUnheard: undefined, wifiOnly: undefined });
    item.taskState = item.type === 'upload' ? uploading : downloading;
    this.notify(item, false, true);
    try {
      await this.save(item);
      const known = await this.transport.transfer(item, this.follow(run));
      Object.assign(item, known, { taskState: finished, progress: known.size ?? item.size });
    } catch (error) {
      if (!run.isCanceled) await this.handleFailure(item, error, wasAway);
    }
    stopLooking();
    this.current = undefined;
    if (this.taskItems.includes(item)) await this.trySave(item);
    if (isFinished(item) && item.type === 'download') await this.dropEarlier(item);
    await this.dropSources().catch((error) => logError('document transfers', error));
    this.notify(item, !isFinished(item));
    if (isFinished(item) && item.type === 'upload') emit(documentsChanged);
    return isFinished(item);
  }

  /** Each file is listed only once. */
  private async dropEarlier({ randomKey: key, fileId, containerId }: FileTaskItem): Promise<void> {
    const isEarlier = (one: FileTaskItem) =>
      one.type === 'download' &&
      one.randomKey !== key &&
      sameId(one.fileId, fileId) &&
      sameId(one.containerId, containerId);
    for (const one of this.taskItems.filter(isEarlier)) await this.deleteTask(one);
  }

  /**
   * The copy of an uploaded file is deleted only after the result is stored on disk. Otherwise it would be missing
   * after a restart.
   */
  private async dropSources(): Promise<void> {
    for (const item of this.taskItems.filter((one) => one.hasSource && isFinished(one))) {
      await dropSource(item);
      delete item.hasSource;
      await this.save(item);
    }
  }

  /**
   * A transfer has not failed if a lost connection or another user has interrupted it. Phones also end an upload a
   * moment after another app has been opened.
   */
  private async handleFailure(item: FileTaskItem, error: unknown, wasAway: boolean): Promise<void> {
    // The client may know of a lost connection before the device reports it.
    const wasCutOff = !isConnected();
    const state = await fetchState();
    this.isCutOff = wasCutOff || !state.isConnected || !state.isInternetReachable;
    if (wasAway || !this.mayRun()) {
      item.taskState = waiting;
      this.checkNetworkLater();
      return;
    }
    logError('document transfer', error);
    item.taskState = failed;
    item.isUnheard = isUnanswered(error);
    item.error = error instanceof Error ? error.message : t('失败');
  }

  /** The device only reports changes of the network, and the last one may already be over. */
  private checkNetworkLater(): void {
    const look = async () => {
      this.onNetworkChange(await fetchState());
      if (this.isCutOff) this.checkNetworkLater();
    };
    clearTimeout(this.networkTimer);
    this.networkTimer = setTimeout(() => void look().catch((error) => logError('document transfers', error)), 3000);
  }

  private follow(run: Run): TransferCallbacks {
    const user = tenantFolder();
    return {
      // The transfer continues if the user opens another project of the tenant.
      checkCanceled: () => run.isCanceled || tenantFolder() !== user,
      onStart: (job) => {
        run.cancel = () => (job as { cancel?: () => void } | undefined)?.cancel?.();
      },
      onProgress: (progress, total) => {
        run.item.progress = progress;
        if (total) run.item.size = total;
        if (this.runner.isPresent) {
          emit('transProcessView', run.item.randomKey, 'progress', progress, run.item.size, run.item);
        }
      },
    };
  }

  /** Cancels the current transfer and sets its state. */
  private interrupt(taskState: TransferState): void {
    const { current } = this;
    if (!current) return;
    current.isCanceled = true;
    current.item.taskState = taskState;
    current.cancel?.();
    this.notify(current.item, true);
  }

  /** Whether the device has just changed to a mobile connection, about which the user has not been asked yet. */
  private noteNetworkType(type: NetworkState['type']): boolean {
    const isNewCost = type !== this.networkType && type === 'cellular';
    this.networkType = type;
    if (isNewCost) this.answers.clear();
    return isNewCost;
  }

  private onNetworkChange({ type, ...state }: NetworkState): void {
    this.isCutOff = !state.isConnected || !state.isInternetReachable;
    if (this.noteNetworkType(type)) this.interrupt(waiting);
    if (this.isCutOff || !this.loading) return;
    for (const item of this.taskItems.filter(hasNoReply)) item.taskState = waiting;
    this.startWaiting();
  }

  private async setStates(items: readonly FileTaskItem[], taskState: TransferState): Promise<void> {
    // All states are set first, so that no transfer starts while the others are stored.
    for (const item of items) item.taskState = taskState;
    for (const item of items) await this.setState(item, taskState);
  }

  private async setState(item: FileTaskItem, taskState: TransferState): Promise<void> {
    item.taskState = taskState;
    await this.trySave(item);
    this.notify(null);
  }

  /** A state that cannot be stored is valid until the client ends. Then the transfer starts again. */
  private trySave(item: FileTaskItem): Promise<void> {
    return this.save(item).catch((error) => logError('document transfers', error));
  }

  private save(item: FileTaskItem): Promise<void> {
    return this.items.save(stored(item));
  }

  /** Informs the pages, unless they belong to another user by now. */
  private notify(item: FileTaskItem | null, hasFailed = false, hasStarted = false): void {
    if (this.runner.isPresent) emit('transUpdate', item?.randomKey ?? null, hasFailed, hasStarted, item);
  }
}

/** The transfers of the current user. They continue in every project of the tenant. */
export const fileTask = onePerFolder(() => new FileTask(), tenantFolder);

/** Called when the user enters a project, to continue interrupted transfers. */
export const resumeTransfers = async (): Promise<void> => {
  const transfers = fileTask();
  await transfers.load();
  transfers.runTask();
};
