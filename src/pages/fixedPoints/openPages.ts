import { TYPE_INSPECTION } from '#/core/constants';
import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { type MaybeNavigator, storage } from '#/core/session';
import type { PictureInfo } from '#/media/camera/scan/reading';
import type { MediaFile } from '#/media/files/mediaFile';
import { isFollowed } from '#/offline/forms/isFollowed';
import type { FixedPoint, FixPointTask } from '#/services/fixedPoints';
import { Toast } from '#/widgets/overlay/Toast';

/** How the form of a visit was reached: by the code of a task's point, by going on with a saved record, or unplanned. */
export const SOURCE_TASK = 'SOURCE_TASK';
export const SOURCE_TASKS_SAVE = 'SOURCE_TASKS_SAVE';
const SOURCE_TEMP = 'SOURCE_TEMP';

/** What the form's opener knows of the visit. */
export interface VisitParams extends FixedPoint {
  source?: typeof SOURCE_TASK | typeof SOURCE_TASKS_SAVE | typeof SOURCE_TEMP;
  projectId?: Id;
  inspectionId?: Id;
  pointId?: Id;
  taskType?: string;
  /** The scanner takes a photo of the code. */
  isTakePicture?: boolean;
  pictureInfo?: PictureInfo;
}

export const visitOf = ({ id, pointId, taskType, ...task }: FixPointTask): VisitParams => {
  const { name, pointTypeName, segmentName, treePathName } = task;
  const point = { name, pointTypeName, segmentName, treePathName };
  return { ...point, inspectionId: id, pointId, taskType, projectId: storage.loadProject() };
};

/** Opens the scanner; the code of a point leads on to the form. */
const toCreateFixPointPage = (navigation: MaybeNavigator, params: VisitParams): void =>
  storage.pushNext(navigation, 'ScanPage', { ...params });

export const scanForTask = (navigation: MaybeNavigator, task: FixPointTask): void =>
  toCreateFixPointPage(navigation, { ...visitOf(task), source: SOURCE_TASK, isTakePicture: true });

/** A visit that nobody has planned, to any point of the project. */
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

/** What a visit has found, and where. */
export interface Finding extends Pick<FixedPoint, 'segmentName' | 'treePathName'> {
  description?: string;
  files?: readonly MediaFile[];
}

/** Raises a safety bill about what was found; the two are tied once the server has both. */
export const raiseBill = async (
  navigation: MaybeNavigator,
  inspectionId: Id,
  { segmentName, treePathName: buildingName, description, files }: Finding,
): Promise<void> => {
  if (await isFollowed(({ visit }) => sameId(visit?.inspectionId, inspectionId))) {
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
