import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { sendFiles, sendOwnedFiles } from '#/pages/common/bills/sendFiles';
import { getParamFromUrl } from '#/pages/common/camera/scan/codeText';
import type { Reading } from '#/pages/common/camera/scan/reading';
import type { MediaFile } from '#/pages/common/media/mediaFile';
import { isWebClient } from '#/platform/client';
import { predicates } from '#/rights/predicates';
import * as server from '#/services/fixedPoints';
import { OfflineStateUtil } from '#/services/network';
import { isConnected } from '#/services/network/connectivity';
import { toastServerMessage } from '#/services/tellFailure';
import { Toast } from '#/widgets/Toast';
import { SOURCE_TASK, visitOf } from './openPages';
import { isExecutor, STATE_WAITING } from './tasks';

/** Without a network a phone works with the tasks that it has kept. */
const isLocal = () => !isWebClient() && (!OfflineStateUtil.isOnLine() || !isConnected());
/** Patrols that are safety records are made with the server only. */
const keepsTasks = () => !isWebClient() && !predicates.isBrowseFixPointSafety();

const loadStore = () => import('#/offline/fixedPoints');
const openStore = async (projectId: Id) => (await loadStore()).FixPointOfflineStore.open(projectId);

/** Tasks are brought to the device no more often than this. */
const PAUSE = 600_000;
let lastDownload = { projectId: '', time: 0 };

/** What a form holds, photos that are not stored yet among the others. */
export interface VisitInput extends Omit<server.PointRecord, 'files' | 'videos'> {
  files?: readonly MediaFile[];
  videos?: readonly MediaFile[];
}

const storedRecord = async (input: VisitInput): Promise<server.PointRecord> => ({
  ...input,
  files: await sendFiles(input.files),
  videos: await sendOwnedFiles(input.videos),
});

/** The visits to the points of the project, on the server or on the device. */
export const FixPointService = {
  /** Sends what was recorded without a network, and brings the open tasks for the next time. */
  async initOfflineData(): Promise<void> {
    if (isLocal() || !keepsTasks()) return;
    const projectId = String(storage.loadProject());
    const { asyncFixPoint, downloadList } = await loadStore();
    await asyncFixPoint(projectId);
    if (lastDownload.projectId === projectId && Date.now() - lastDownload.time < PAUSE) return;
    lastDownload = { projectId, time: Date.now() };
    try {
      await downloadList(projectId);
    } catch (error) {
      lastDownload.time = 0;
      logError('visits for work without a network', error);
    }
  },

  async getFixPointInspectionPageList(query: server.TaskQuery): Promise<server.TaskPage | undefined> {
    if (isLocal()) return (await openStore(query.projectId)).queryList(query);
    const ask = EditionConfig.isFixpointPageSize()
      ? server.getFixPointInspectionPageList
      : server.getFixPointInspectionList;
    return (await ask(query))?.data;
  },

  async getFixPointInspectionDetail(projectId: Id, inspectionId: Id): Promise<server.FixPointDetail | undefined> {
    if (isLocal()) return (await openStore(projectId)).getFixPointInspectionDetail(inspectionId);
    return (await server.getFixPointInspectionDetail({ projectId, inspectionId }))?.data;
  },

  /** Keeps the record of a task; with a result it is handed in. Answers whether the server has it, or this device. */
  async createFixPointInspection(inspectionId: Id, input: VisitInput, submitKey: string): Promise<'server' | 'device'> {
    const projectId = storage.loadProject();
    if (isLocal()) {
      const submission = { projectId, inspectionId, props: input as server.PointRecord, submitKey };
      if (await (await openStore(projectId)).saveFixPointInfoById(submission)) return 'device';
      throw new Error(t('本机没有该任务的数据，请联网后重试'));
    }
    await server.createFixPointInspection({ projectId, inspectionId, props: await storedRecord(input) }, submitKey);
    if (keepsTasks()) {
      // What the server has now is newer than what was kept here.
      await (await openStore(projectId)).deleteFixPointInfoById(inspectionId);
      lastDownload.time = 0;
    }
    return 'server';
  },

  /** Hands in a visit that nobody had planned, and answers with the id of its task. */
  async createFixPointInspectionInfoTemporary(pointId: Id, input: VisitInput, submitKey: string): Promise<Id> {
    const props = await storedRecord(input);
    const projectId = storage.loadProject();
    const reply = await server.createFixPointInspectionInfoTemporary({ projectId, pointId, props }, submitKey);
    if (!reply) throw new Error(t('提交失败'));
    return reply.data;
  },

  /** Opens the form of the user's own task at the point whose code was read. */
  async runMyTask({ data, pictureInfo }: Reading, navigation: MaybeNavigator): Promise<void> {
    const scanResult = getParamFromUrl(data);
    const query = { projectId: storage.loadProject(), state: STATE_WAITING, page: 0, size: 200 };
    try {
      const page = await FixPointService.getFixPointInspectionPageList(query);
      const task = page?.content?.find((one) => sameId(one.pointId, scanResult.pointId) && isExecutor(one));
      if (!task) return Toast.info(t('该巡视点没有您的任务'));
      const localParams = { ...visitOf(task), source: SOURCE_TASK, pictureInfo };
      storage.pushNext(navigation, 'CreateFixPointInspectionPage', { scanResult, localParams });
    } catch (error) {
      toastServerMessage(error, t('加载失败'));
    }
  },
};
