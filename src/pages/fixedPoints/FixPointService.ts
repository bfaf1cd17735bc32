import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { UserError } from '#/core/UserError';
import { getParamFromUrl } from '#/media/camera/scan/codeText';
import type { Reading } from '#/media/camera/scan/reading';
import type { MediaFile } from '#/media/files/mediaFile';
import { sendFiles } from '#/media/files/sendFiles';
import { uploadFailure } from '#/media/files/uploadFailure';
import { hasRecordOfOthers } from '#/offline/fixedPoints/otherRecord';
import { isWebClient } from '#/platform/client';
import { askToReplace } from '#/records/form/askToReplace';
import { loadPageRights } from '#/rights/pageRights';
import { isExecutor } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import * as server from '#/services/fixedPoints';
import { presentUser } from '#/services/tenant/place';
import { localIdsIn } from '#/transport/localIds';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';
import { idIn } from '#/transport/receipt';
import { RequestError, requestSlots } from '#/transport/request';
import { toastServerMessage } from '#/transport/showFailure';
import { Toast } from '#/widgets/overlay/Toast';
import { SOURCE_TASK, type VisitParams, visitOf } from './openPages';
import { isSubmitted, STATE_LATE, STATE_WAITING } from './tasks';

/** Without a network, the tasks stored on the phone are used. */
const isLocal = () => !reachesServer();
/** Tasks are stored only on phones. Patrols that are safety records need the server. */
const storesTasks = () => !isWebClient() && !predicates.isBrowseFixPointSafety();

const loadStore = () => import('#/offline/fixedPoints');
const openStore = async (projectId: Id) => (await loadStore()).FixPointOfflineStore.open(projectId);

/** The device's store, for use together with the server's tasks. If it can't be opened, those can still be used. */
const openStoreIfUsed = async (projectId: Id) => {
  if (!storesTasks()) return undefined;
  return openStore(projectId).catch((error) => logError('kept visits', error));
};

/** Minimum time between two downloads of the tasks. */
const PAUSE = 600_000;
let lastDownload = { owner: '', time: 0 };

/** The values of a form. Its photos may not be uploaded yet. */
export interface VisitInput extends Omit<server.PointRecord, 'files' | 'videos'> {
  files?: readonly MediaFile[];
  videos?: readonly MediaFile[];
}

/** The record on the server when the form was opened. After a save, it is the saved record. */
export interface Opened {
  current?: server.PointRecord;
}

const storedRecord = async (input: VisitInput): Promise<server.PointRecord> => {
  try {
    return { ...input, files: await sendFiles(input.files), videos: await sendFiles(input.videos) };
  } catch (error) {
    logError('files of a visit', error);
    // An error of the client itself must not count as a missing reply: the record would then be queued.
    if (error instanceof UserError) throw error;
    throw new RequestError(uploadFailure(error, t('上传图片失败')));
  }
};

/**
 * Uploads the files that a lost connection has left on the device. The record then has the server's ids, by which it is
 * recognised later as the user's own.
 */
const withServerFiles = async (record: server.PointRecord): Promise<server.PointRecord> => {
  const text = JSON.stringify(record);
  return localIdsIn(text).length && requestSlots.storeFiles ? JSON.parse(await requestSlots.storeFiles(text)) : record;
};

/** Requests the data from the server. If there is no reply, uses the tasks on the device. */
async function withLocalFallback<T>(ask: () => Promise<T>, kept: () => Promise<T>): Promise<T> {
  if (isLocal()) return kept();
  try {
    return await ask();
  } catch (error) {
    if (!storesTasks() || !isUnanswered(error)) throw error;
    return kept().catch(() => Promise.reject(error));
  }
}

const SIZE = 200;

/** Whether a list with these filters contains open tasks, and so those that are waiting on this device. */
const includesOpenTasks = ({ projectId: _, page: _page, size: _size, state, ...filter }: server.TaskQuery): boolean =>
  (!state || sameId(String(state), STATE_WAITING)) && Object.values(filter).every((value) => !value);

/** Replaces the server's tasks by their unsent versions from this device. In lists of open tasks, these come first. */
const withUnsent = (
  { content = [], ...rest }: server.TaskPage,
  unsent: server.FixPointTask[],
  query: server.TaskQuery,
): server.TaskPage => {
  const waiting = (task: server.FixPointTask) => unsent.find(({ id }) => sameId(id, task.id));
  if (!includesOpenTasks(query)) return { ...rest, content: content.map((task) => waiting(task) ?? task) };
  return { ...rest, content: [...(query.page ? [] : unsent), ...content.filter((task) => !waiting(task))] };
};

/** Visits to the points of the project, on the server or on the device. */
export const FixPointService = {
  /** Sends visits that were recorded without a network, and downloads the open tasks for the next time. */
  async initOfflineData(): Promise<void> {
    if (isWebClient() || isLocal()) return;
    const projectId = String(storage.loadProject());
    // Rights that are not loaded yet would look as if the user didn't have them.
    await loadPageRights('FixPointInspectionListPage');
    if (!storesTasks() || !storage.isCurrentProject(projectId)) return;
    const { asyncFixPoint, downloadList } = await loadStore();
    await asyncFixPoint();
    // Another user of the device has other tasks.
    const owner = `${storage.getMemberId()} ${projectId}`;
    if (lastDownload.owner === owner && Date.now() - lastDownload.time < PAUSE) return;
    lastDownload = { owner, time: Date.now() };
    try {
      await downloadList(projectId);
    } catch (error) {
      lastDownload.time = 0;
      logError('visits for work without a network', error);
    }
  },

  getFixPointInspectionPageList(query: server.TaskQuery): Promise<server.TaskPage | undefined> {
    const kept = async () => {
      const store = await openStore(query.projectId);
      const page = storesTasks() && (await store.isDownloaded()) ? await store.queryList(query) : undefined;
      // Only open tasks are stored, so an empty result doesn't mean that there are no tasks.
      if (page?.content?.length) return page;
      throw Object.assign(new Error(t('本机没有该项目的巡视任务，请联网后重试')), { OffNetWork: true });
    };
    return withLocalFallback(async () => {
      const ask = EditionConfig.isFixpointPageSize()
        ? server.getFixPointInspectionPageList
        : server.getFixPointInspectionList;
      const page = (await ask(query))?.data;
      const unsent = await (await openStoreIfUsed(query.projectId))?.unsentTasks();
      return page && unsent?.length ? withUnsent(page, unsent, query) : page;
    }, kept);
  },

  /** All open tasks in these states, including those of other users. */
  async getOpenTasks(projectId: Id, states = [STATE_WAITING, STATE_LATE]): Promise<server.FixPointTask[]> {
    const open: server.FixPointTask[] = [];
    for (let page = 0, pages = 1; page < pages; page += 1) {
      const query = { projectId, state: states, page, size: SIZE, deptId: projectId };
      const found = await FixPointService.getFixPointInspectionPageList(query);
      if (!found) throw new RequestError(t('加载失败'));
      const { content = [], totalPages = 1 } = found;
      open.push(...content.filter((task) => !isSubmitted(task)));
      pages = totalPages;
    }
    return open;
  },

  async getFixPointInspectionDetail(projectId: Id, inspectionId: Id): Promise<server.FixPointDetail | undefined> {
    const kept = async () => {
      const found = await (await openStore(projectId)).getFixPointInspectionDetail(inspectionId);
      if (found) return found;
      throw Object.assign(new Error(t('本机没有该任务的数据，请联网后重试')), { OffNetWork: true });
    };
    const store = await openStoreIfUsed(projectId);
    if (store?.unsentOf(inspectionId)) return kept();
    return withLocalFallback(
      async () => (await server.getFixPointInspectionDetail({ projectId, inspectionId }))?.data,
      kept,
    );
  },

  /**
   * Saves the record of a task, or submits it if it has a result. Returns who has it now: nobody if the user keeps what
   * a colleague has saved since the task was `opened`. A version that is queued on this device is replaced, so that it
   * isn't sent later.
   */
  async createFixPointInspection(
    { projectId, inspectionId }: { projectId: Id; inspectionId: Id },
    input: VisitInput,
    submitKey: string,
    opened: Opened = {},
  ): Promise<'server' | 'device' | 'nobody'> {
    const user = presentUser();
    const store = await openStoreIfUsed(projectId);
    lastDownload.time = 0;
    if (!isLocal() && !store?.unsentOf(inspectionId)) {
      try {
        const props = await withServerFiles(await storedRecord(input));
        const now = opened.current && (await server.getFixPointInspectionDetail({ projectId, inspectionId }))?.data;
        const sent = await store?.sentTexts(inspectionId);
        const isOthers = now && !isSubmitted(now) && hasRecordOfOthers(now, [opened.current ?? {}, props], sent);
        const question = t('该任务的记录已被他人修改，是否覆盖？');
        if (isOthers && !(await askToReplace(question, now.description))) return 'nobody';
        await store?.noteSent({ inspectionId, props });
        user.check();
        await server.createFixPointInspection({ projectId, inspectionId, props }, submitKey);
        opened.current = props;
        await store?.markStored({ inspectionId, props }).catch((error) => logError('kept visits', error));
        return 'server';
      } catch (error) {
        // The network was lost meanwhile, so queue the record under the same key.
        if (!store || !(isLocal() || isUnanswered(error))) throw error;
      }
    }
    const props = input as server.PointRecord;
    const submission = { projectId, inspectionId, props, submitKey, opened: opened.current };
    if (!(await store?.saveFixPointInfoById(submission))) {
      throw new RequestError(
        store?.unsentOf(inspectionId) ? t('该任务已提交') : t('本机没有该任务的数据，请联网后重试'),
      );
    }
    if (isLocal()) return 'device';
    await (await loadStore()).asyncFixPoint();
    const unsent = store?.unsentOf(inspectionId);
    if (unsent?.problem) throw new RequestError(unsent.problem);
    return unsent ? 'device' : 'server';
  },

  /** Discards a record that is queued on this device. */
  async discardUnsent({ id }: server.FixPointTask): Promise<void> {
    await (await openStore(storage.loadProject())).discard(id);
    lastDownload.time = 0;
  },

  /** Loads the point of a scanned code. Without a network, only points with a task are known. */
  getPoint: ({ projectId, pointId }: { projectId: Id; pointId: Id }): Promise<server.FixedPoint> =>
    withLocalFallback(
      () => server.getFixPointInfo({ projectId, pointId }),
      async () => {
        const { content } = await (await openStore(projectId)).queryList();
        return content.find((task) => sameId(task.pointId, pointId)) ?? {};
      },
    ),

  /** Submits an unplanned visit. Returns the id of its new task, or undefined if the visit was queued. */
  async createFixPointInspectionInfoTemporary(
    { projectId, pointId }: { projectId: Id; pointId: Id },
    input: VisitInput,
    submitKey: string,
  ): Promise<Id | undefined> {
    const props = await storedRecord(input);
    const reply = await server.createFixPointInspectionInfoTemporary({ projectId, pointId, props }, submitKey);
    return reply.isQueued ? undefined : idIn(reply.data);
  },

  /** Opens the form of the user's own task at the point whose code was scanned. */
  async runMyTask({ data, pictureInfo }: Reading, navigation: MaybeNavigator): Promise<void> {
    const scanResult = getParamFromUrl(data);
    const projectId = storage.loadProject();
    if (scanResult.projectId && !sameId(scanResult.projectId, projectId)) {
      return Toast.info(t('当前项目与巡视点项目不一致'));
    }
    try {
      const own = (await FixPointService.getOpenTasks(projectId)).filter(
        (task) => sameId(task.pointId, scanResult.pointId) && isExecutor(task),
      );
      const task = own.find(({ state }) => sameId(state, STATE_WAITING)) ?? own[0];
      if (!task) return Toast.info(t('该巡视点没有您的任务'));
      const localParams: VisitParams = { ...visitOf(task), source: SOURCE_TASK, pictureInfo };
      storage.pushNext(navigation, 'CreateFixPointInspectionPage', { scanResult, localParams });
    } catch (error) {
      toastServerMessage(error, t('加载失败'));
    }
  },
};
