import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { emit, on, ownTopic } from '#/platform/events';
import { fetchState, type NetworkState, onChange } from '#/platform/network';
import { onAppState } from '#/platform/shell';
import { holdName } from '#/platform/window/windowLock';
import { isClientOffline } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import { isUnanswered } from '#/transport/RequestError';
import type { TransferCallbacks } from '#/transport/uploads';
import { tenantFolder } from '../fileStore';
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

/** What the window holds that moves the files of a queue. */
export const turnName = (folder: string, queue: string): string => `transfers ${folder} ${queue}`;

/** Every list of documents loads anew after this event. */
export const documentsChanged = ownTopic('documentsChanged');

type Given = 'containerId' | 'projectId' | 'baseUrl' | 'moduleCode' | 'folderName';
/** Where files go to or come from, and with which others they were chosen. */
export type TransferPlace = Pick<FileTaskItem, Given> & { choice?: string };

/** The user wants it now, on whichever connection, and is asked anew what he has not agreed to pay for. */
const chooseAgain = (item: FileTaskItem, choice: string): void => {
  delete item.wifiOnly;
  item.choice = choice;
};

/** The transfer of the moment, and the way to end it. */
interface Run {
  item: FileTaskItem;
  isCanceled: boolean;
  cancel?: () => void;
}

const stored = (item: FileTaskItem) => ({ ...item, id: item.randomKey });
const isUnheard = (item: FileTaskItem) => Boolean(item.isUnheard) && item.taskState === failed;

/** What was on its way when the client ended has to begin again. */
const restored = ({ id: _, ...item }: FileTaskItem & { id: string }): FileTaskItem => ({
  ...item,
  choice: item.choice ?? item.randomKey,
  taskState: isRunning(item) || isUnheard(item) ? waiting : item.taskState,
});

/**
 * The transfers between the device and the document store that a user began, one at a time and in order.
 * They outlive the client: what a restart or a lost network interrupts begins again by itself.
 */
export class FileTask {
  taskItems: FileTaskItem[] = [];

  private readonly runner: Runner<FileTaskItem>;
  private readonly items: ItemStore<FileTaskItem & { id: string }>;
  private current?: Run;
  private loading?: Promise<void>;
  /** What the user has said of the present mobile connection, for each choice of files. */
  private readonly answers = new Map<string, MobileDataAnswer>();
  /** The choice that he is asked about. */
  private asking?: string;
  private isCutOff = false;
  /** Lets another window of the same user move the files; nothing while this one does not. */
  private letGo?: () => void;
  /** How many have asked for a run that has not ended. */
  private wishes = 0;
  private nextLook?: ReturnType<typeof setTimeout>;
  private networkType?: NetworkState['type'];

  constructor(private readonly transport: Transport = documentTransport()) {
    this.runner = new Runner({ next: () => this.nextTask(), run: (item) => this.runItem(item) }, transport.owner);
    this.items = new ItemStore(this.runner.folder, transport.queue);
    onChange((state) => this.followNetwork(state));
    // The user may have ended the offline state, whatever the network does.
    on('mainRefresh', () => this.loading && this.goOn());
  }

  /** Resolves when the earlier transfers are there. */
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

  /** What runs or waits for its turn. */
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

  /** Where a downloaded revision lies on this device. */
  isDownload(file: DownloadedFile): Promise<string | null> {
    return this.transport.find(file);
  }

  /** Nothing when the same file is on its way to the same folder already. */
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

  /** The transfer of a file, begun anew unless this revision is on the device or on its way. */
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
    // An earlier revision serves until the new one is here.
    if (known && (isSame || !isFinished(known))) await this.deleteTask(known);
    const item = await this.add(this.newItem({ ...place, ...file, type: 'download' }));
    return { item, isNew: true };
  }

  /**
   * Begins what waits. Whoever wants that is asked again about mobile data if he has not answered yet, since another
   * dialog may have taken the place of the question; but not for each further file of one `choice`.
   */
  runTask(choice?: string): void {
    if (this.asking !== choice) this.asking = undefined;
    this.goOn();
  }

  /** Lets everything that is not done wait for its turn again. */
  async runTaskAll(): Promise<void> {
    const press = randomKey();
    const resting = this.taskItems.filter((item) => !isFinished(item) && !isRunning(item));
    for (const item of resting) chooseAgain(item, `${press} ${item.type}`);
    await this.moveAll(resting, waiting);
    this.runTask();
  }

  /** Stops what runs and waits, until the user starts it again. */
  async stopTask(): Promise<void> {
    const { current } = this;
    await this.moveAll(
      this.taskItems.filter((item) => isWaiting(item) || item === current?.item),
      stoped,
    );
    this.interrupt(stoped);
  }

  /** Starts a transfer that rests, or stops one that runs or waits; with `stopOnly` it never starts one. */
  async changeState({ randomKey: key }: Pick<FileTaskItem, 'randomKey'>, stopOnly = false): Promise<void> {
    const item = this.findTaskItem(key);
    if (!item || isFinished(item)) return;
    chooseAgain(item, randomKey());
    if (isRunning(item)) this.interrupt(stoped);
    else if (isWaiting(item)) await this.move(item, pending);
    else if (!stopOnly) await this.move(item, waiting);
    this.runTask();
  }

  /** Takes a transfer out of the list, and ends it. */
  async deleteTask(item: FileTaskItem): Promise<void> {
    this.taskItems = this.taskItems.filter((one) => one !== item);
    if (item === this.current?.item) this.interrupt(stoped);
    if (item.hasSource) await dropSource(item);
    await this.items.remove(item.randomKey);
    this.tell(null);
  }

  /** Forgets the transfers that are done, or those that are not. What was downloaded stays on the device. */
  async clearAll(done: boolean): Promise<void> {
    for (const item of this.taskItems.filter((one) => isFinished(one) === done)) await this.deleteTask(item);
  }

  private newItem(given: Pick<FileTaskItem, 'type' | 'name' | 'size'> & TransferPlace): FileTaskItem {
    const key = randomKey();
    const { choice = key, ...rest } = given;
    return { ...rest, choice, randomKey: key, taskState: waiting, progress: 0, updateTime: Date.now() };
  }

  /** It is in the list once it is on disk. */
  private async add(item: FileTaskItem): Promise<FileTaskItem> {
    await this.save(item);
    const known = this.findTaskItem(item.randomKey);
    if (!known) this.taskItems.push(item);
    return known ?? item;
  }

  private goOn(): void {
    this.wishes += 1;
    // Who adds something while another file is on its way is asked now, and not when that one has arrived.
    if (this.current) this.nextTask().catch((error) => logError('document transfers', error));
    this.runner
      .run()
      .catch((error) => logError('document transfers', error))
      .finally(() => {
        this.wishes -= 1;
        if (this.wishes) return;
        this.letGo?.();
        this.letGo = undefined;
      });
  }

  /** Of several windows one moves the files. It may have done what this one still takes for waiting. */
  private async takeTurn(): Promise<boolean> {
    if (this.letGo) return true;
    this.letGo = await holdName(turnName(this.runner.folder, this.transport.queue));
    if (!this.letGo) {
      this.lookAgainLater();
      return false;
    }
    const onDisk = new Map((await this.items.load()).map((item) => [item.randomKey, restored(item)]));
    this.taskItems = this.taskItems.filter((item) => !isWaiting(item) || onDisk.has(item.randomKey));
    for (const [key, item] of onDisk) {
      const known = this.findTaskItem(key);
      if (!known) this.taskItems.push(item);
      else if (isWaiting(known)) Object.assign(known, item);
    }
    this.tell(null);
    return true;
  }

  /** A project's mode is no matter: the transfers of others go on, and it is the better prepared for it. */
  private mayRun(): boolean {
    return this.runner.isPresent && !this.isCutOff && !isClientOffline();
  }

  private async nextTask(): Promise<FileTaskItem | undefined> {
    if (!this.mayRun() || !this.taskItems.some(isWaiting) || !(await this.takeTurn())) return undefined;
    const { type } = await fetchState();
    this.seeNetwork(type);
    await this.followAnswers();
    // Meanwhile some may have been stopped or deleted, or the user has gone.
    const items = this.mayRun() ? this.taskItems.filter(isWaiting) : [];
    if (type !== 'cellular') return items[0];
    const mayCost = ({ choice }: FileTaskItem) => this.answers.get(choice) === 'goOn';
    const unasked = items.find((item) => !item.wifiOnly && !mayCost(item));
    if (unasked) this.ask(unasked);
    return items.find(mayCost);
  }

  /** What was chosen together gets the same answer, also what is queued only after it. */
  private async followAnswers(): Promise<void> {
    for (const item of this.taskItems.filter((one) => isWaiting(one) && !one.wifiOnly)) {
      const answer = this.answers.get(item.choice);
      if (answer === 'cancel') await this.deleteTask(item);
      else if (answer === 'waitForWifi') {
        item.wifiOnly = true;
        await this.move(item, waiting);
      }
    }
  }

  private ask({ choice }: FileTaskItem): void {
    if (this.asking) return;
    this.asking = choice;
    const items = this.taskItems.filter((item) => isWaiting(item) && item.choice === choice);
    askForMobileData(items, (answer) => {
      this.asking = undefined;
      // The dialog may outlast the login of whoever it asks.
      if (!this.runner.isPresent) return;
      this.answers.set(choice, answer);
      this.goOn();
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
    this.tell(item, false, true);
    try {
      await this.save(item);
      const known = await this.transport.transfer(item, this.follow(run));
      Object.assign(item, known, { taskState: finished, progress: known.size ?? item.size });
    } catch (error) {
      if (!run.isCanceled) await this.settleFailure(item, error, wasAway);
    }
    stopLooking();
    this.current = undefined;
    if (this.taskItems.includes(item)) await this.note(item);
    if (isFinished(item) && item.type === 'download') await this.dropEarlier(item);
    await this.dropSources().catch((error) => logError('document transfers', error));
    this.tell(item, !isFinished(item));
    if (isFinished(item) && item.type === 'upload') emit(documentsChanged);
    return isFinished(item);
  }

  /** A file stands in the list once. */
  private async dropEarlier({ randomKey: key, fileId, containerId }: FileTaskItem): Promise<void> {
    const isEarlier = (one: FileTaskItem) =>
      one.type === 'download' &&
      one.randomKey !== key &&
      sameId(one.fileId, fileId) &&
      sameId(one.containerId, containerId);
    for (const one of this.taskItems.filter(isEarlier)) await this.deleteTask(one);
  }

  /** A copy goes only once it is on disk that its upload is done: it would be missing after a restart. */
  private async dropSources(): Promise<void> {
    for (const item of this.taskItems.filter((one) => one.hasSource && isFinished(one))) {
      await dropSource(item);
      delete item.hasSource;
      await this.save(item);
    }
  }

  /**
   * What a lost connection or another user interrupts has not failed. Phones end what a client is sending a moment after
   * another application has taken its place.
   */
  private async settleFailure(item: FileTaskItem, error: unknown, wasAway: boolean): Promise<void> {
    // The client may know of a lost connection before the device admits it.
    const wasCutOff = !isConnected();
    const state = await fetchState();
    this.isCutOff = wasCutOff || !state.isConnected || !state.isInternetReachable;
    if (wasAway || !this.mayRun()) {
      item.taskState = waiting;
      this.lookAgainLater();
      return;
    }
    logError('document transfer', error);
    item.taskState = failed;
    item.isUnheard = isUnanswered(error);
    item.error = error instanceof Error ? error.message : t('失败');
  }

  /** The device tells of changes only, and this one may have passed. */
  private lookAgainLater(): void {
    const look = async () => {
      this.followNetwork(await fetchState());
      if (this.isCutOff) this.lookAgainLater();
    };
    clearTimeout(this.nextLook);
    this.nextLook = setTimeout(() => void look().catch((error) => logError('document transfers', error)), 3000);
  }

  private follow(run: Run): TransferCallbacks {
    const user = tenantFolder();
    return {
      // It ends in its own project while the user is in another one.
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

  /** Ends the transfer of the moment and leaves it in a state. */
  private interrupt(taskState: TransferState): void {
    const { current } = this;
    if (!current) return;
    current.isCanceled = true;
    current.item.taskState = taskState;
    current.cancel?.();
    this.tell(current.item, true);
  }

  /** Whether the user has just come to a connection that he pays for, to which he has not agreed yet. */
  private seeNetwork(type: NetworkState['type']): boolean {
    const isNewCost = type !== this.networkType && type === 'cellular';
    this.networkType = type;
    if (isNewCost) this.answers.clear();
    return isNewCost;
  }

  private followNetwork({ type, ...state }: NetworkState): void {
    this.isCutOff = !state.isConnected || !state.isInternetReachable;
    if (this.seeNetwork(type)) this.interrupt(waiting);
    if (this.isCutOff || !this.loading) return;
    for (const item of this.taskItems.filter(isUnheard)) item.taskState = waiting;
    this.goOn();
  }

  private async moveAll(items: readonly FileTaskItem[], taskState: TransferState): Promise<void> {
    // First, so that none of them begins while the others are stored.
    for (const item of items) item.taskState = taskState;
    for (const item of items) await this.move(item, taskState);
  }

  private async move(item: FileTaskItem, taskState: TransferState): Promise<void> {
    item.taskState = taskState;
    await this.note(item);
    this.tell(null);
  }

  /** A state that cannot be stored holds until the client ends; then the transfer begins again. */
  private note(item: FileTaskItem): Promise<void> {
    return this.save(item).catch((error) => logError('document transfers', error));
  }

  private save(item: FileTaskItem): Promise<void> {
    return this.items.save(stored(item));
  }

  /** Tells the pages, unless they show somebody else's by now. */
  private tell(item: FileTaskItem | null, hasFailed = false, hasStarted = false): void {
    if (this.runner.isPresent) emit('transUpdate', item?.randomKey ?? null, hasFailed, hasStarted, item);
  }
}

/** The transfers of the present user; they go on in whichever of the tenant's projects he is. */
export const fileTask = onePerFolder(() => new FileTask(), tenantFolder);

/** For whoever enters a project: what was interrupted goes on. */
export const resumeTransfers = async (): Promise<void> => {
  const transfers = fileTask();
  await transfers.load();
  transfers.runTask();
};
