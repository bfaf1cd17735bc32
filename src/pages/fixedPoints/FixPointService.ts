import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import { getParamFromUrl } from '#/pages/common/camera/scan/codeText';
import type { Reading } from '#/pages/common/camera/scan/reading';
import * as server from '#/services/fixedPoints';
import { toastServerMessage } from '#/services/tellFailure';
import { Toast } from '#/widgets/Toast';
import { SOURCE_TASK, visitOf } from './openPages';
import { isExecutor, STATE_WAITING } from './tasks';

type TaskPage = Promise<server.TaskPage | undefined>;

/** The tasks of the project, wherever they are kept. */
export const FixPointService = {
  async getFixPointInspectionPageList(query: server.TaskQuery): TaskPage {
    const ask = EditionConfig.isFixpointPageSize()
      ? server.getFixPointInspectionPageList
      : server.getFixPointInspectionList;
    return (await ask(query))?.data;
  },

  async getFixPointInspectionDetail(projectId: Id, inspectionId: Id): Promise<server.FixPointDetail | undefined> {
    return (await server.getFixPointInspectionDetail({ projectId, inspectionId }))?.data;
  },

  /** Keeps the record of a task; with a result it is handed in. */
  async createFixPointInspection(inspectionId: Id, props: server.PointRecord, submitKey: string): Promise<void> {
    await server.createFixPointInspection({ projectId: storage.loadProject(), inspectionId, props }, submitKey);
  },

  /** Opens the form of the user's own task at the point whose code was read. */
  async runMyTask({ data, pictureInfo }: Reading, navigation: MaybeNavigator): Promise<void> {
    const scanResult = getParamFromUrl(data);
    const projectId = storage.loadProject();
    try {
      const page = await FixPointService.getFixPointInspectionPageList({
        projectId,
        state: STATE_WAITING,
        page: 0,
        size: 200,
      });
      const task = page?.content?.find((one) => sameId(one.pointId, scanResult.pointId) && isExecutor(one));
      if (!task) return Toast.info(t('该巡视点没有您的任务'));
      const localParams = { ...visitOf(task), source: SOURCE_TASK, pictureInfo };
      storage.pushNext(navigation, 'CreateFixPointInspectionPage', { scanResult, localParams });
    } catch (error) {
      toastServerMessage(error, t('加载失败'));
    }
  },
};
