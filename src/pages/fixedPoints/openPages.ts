import { TYPE_INSPECTION } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import type { PictureInfo } from '#/media/camera/scan/reading';
import type { MediaFile } from '#/media/files/mediaFile';
import { hasWaitingFollowUp } from '#/offline/waitingForms/hasWaitingFollowUp';
import type { FixedPoint, FixPointTask } from '#/services/fixedPoints';
import { Toast } from '#/widgets/overlay/Toast';

/**
 * How the form was opened: by scanning the point of a task, by continuing a saved record, or for an unplanned visit.
 */
export const SOURCE_TASK = 'SOURCE_TASK';
export const SOURCE_TASKS_SAVE = 'SOURCE_TASKS_SAVE';
const SOURCE_TEMP = 'SOURCE_TEMP';

/** What is known of the visit when its form is opened. */
export interface VisitParams extends FixedPoint {
  source?: typeof SOURCE_TASK | typeof SOURCE_TASKS_SAVE | typeof SOURCE_TEMP;
  projectId?: Id;
  inspectionId?: Id;
  pointId?: Id;
  taskType?: string;
  /** Tells the scanner to take a photo of the code. */
  isTakePicture?: boolean;
  pictureInfo?: PictureInfo;
}

export const visitOf = ({ id, pointId, taskType, ...task }: FixPointTask): VisitParams => {
  const { name, pointTypeName, segmentName, treePathName } = task;
  const point = { name, pointTypeName, segmentName, treePathName };
  return { ...point, inspectionId: id, pointId, taskType, projectId: storage.loadProject() };
};

/** Opens the scanner. After the code of a point was scanned, the form opens. */
const toCreateFixPointPage = (navigation: MaybeNavigator, params: VisitParams): void =>
  storage.pushNext(navigation, 'ScanPage', { ...params });

export const scanForTask = (navigation: MaybeNavigator, task: FixPointTask): void =>
  toCreateFixPointPage(navigation, { ...visitOf(task), source: SOURCE_TASK, isTakePicture: true });

/** Starts an unplanned visit to any point of the project. */
export const visitUnplanned = (navigation: MaybeNavigator): void =>
  toCreateFixPointPage(navigation, { projectId: storage.loadProject(), source: SOURCE_TEMP, isTakePicture: true });

export const resumeTask = (navigation: MaybeNavigator, task: FixPointTask): void =>
  storage.pushNext(navigation, 'CreateFixPointInspectionPage', {
    localParams: { ...visitOf(task), source: SOURCE_TASKS_SAVE },
  });

export interface TaskPlace {
  pointId?: Id;
  inspectionId: Id;
  projectId: Id;
}

export const openTask = (navigation: MaybeNavigator, params: TaskPlace): void =>
  storage.pushNext(navigation, 'FixPointInspectionDetailPage', { params });

export const reportCode = (navigation: MaybeNavigator, { pointId, name, treePathName }: FixPointTask): void =>
  storage.pushNext(navigation, 'ScanCodeErrorReportPage', { pointId, name, treePathName });

/** The result of a visit, and the place of the point. */
export interface Finding extends Pick<FixedPoint, 'segmentName' | 'treePathName'> {
  description?: string;
  files?: readonly MediaFile[];
}

/** Creates a safety bill for a problem found on a visit. They are linked once the server has both. */
export const raiseBill = async (
  navigation: MaybeNavigator,
  inspectionId: Id,
  { segmentName, treePathName: buildingName, description, files }: Finding,
): Promise<void> => {
  if (await hasWaitingFollowUp(({ visit }) => sameId(visit?.inspectionId, inspectionId))) {
    return Toast.info(t('已经存在为同步单据，不支持重复操作，请处理后重试'));
  }
  storage.pushNext(navigation, 'SafetyCreatePage', {
    qualityType: { name: '安全整改', code: TYPE_INSPECTION[0] },
    qualityTitle: t('新建安全检查单'),
    showIssueNote: true,
    fixPointData: { inspectionId, projectId: storage.loadProject() },
    segmentName,
    buildingName,
    description,
    files,
  });
};

export const openBill = (id: Id): void =>
  storage.pushNext(null, 'SafetyDetailPage', { item: { value: { id, inspectionType: TYPE_INSPECTION[0] } } });
