import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { readRecord, send } from '#/transport/ask';
import { type QueryValue, query } from '#/transport/query';
import { RequestError, type RequestOptions, requestJSON } from '#/transport/request';
import type { BillFileRecord } from '../bills';

/** A place on site that is visited regularly. Its QR code hangs there. */
export interface FixedPoint {
  name?: string;
  pointTypeName?: string;
  segmentName?: string;
  /** The area or place, with the areas that contain it. */
  treePathName?: string;
}

/** The findings of a visit to a point. */
export interface PointRecord {
  description?: string;
  files?: BillFileRecord[];
  videos?: BillFileRecord[];
  /** Set when the record is submitted: whether everything was in order. */
  qualified?: boolean;
  /** Only in patrols for electric bicycles. */
  cleanVehicleNum?: number;
  postNoteNum?: number;
  moduleCode?: string;
}

/** A visit to a point that is planned or was made. */
export interface FixPointTask extends FixedPoint, PointRecord {
  id: Id;
  pointId?: Id;
  taskType?: string;
  state?: Id;
  /** Missing before there is a record, 0 if one is saved, 1 if it is submitted. */
  committed?: number | boolean | null;
  /** The safety bill that was raised from the task. */
  questionId?: Id;
  userId?: Id;
  /** The ids of others who may make the visit, joined by commas. */
  allAssignmentUserId?: string;
  taskStartDate?: number;
  taskEndDate?: number;
  createTime?: number;
  updateTime?: number;
  /** Set while the record waits on this device. `problem` is the server's reason if it was refused. */
  unsent?: { problem: string };
}

export interface FixPointDetail extends FixPointTask {
  userName?: string;
  userCompanyName?: string;
  phone?: string;
  result?: string;
  commitTime?: number;
}

export interface TaskPage {
  content?: FixPointTask[];
  totalPages?: number;
}

interface OfProject {
  projectId: Id;
}
type OfTask = OfProject & { inspectionId: Id };
export type TaskQuery = OfProject & Record<string, QueryValue>;

export const tasks = (projectId: Id) => `/safety/${projectId}/fixedPointInspectionTasks`;

const list = <T>(path: string, filter: Record<string, QueryValue>, options?: RequestOptions) => {
  const text = query(filter);
  return requestJSON<T>(text ? `${path}?${text}` : path, options);
};

export const getFixPointInfo = ({ projectId, pointId }: OfProject & { pointId: Id }) =>
  readRecord<FixedPoint>(`/safety/${projectId}/fixedPointInspectionPoints/${pointId}`);

/** Fails if the reply contains no task. Its record would seem to be empty, or changed by others. */
export const getFixPointInspectionDetail = async ({ projectId, inspectionId }: OfTask, options?: RequestOptions) => {
  const reply = await requestJSON<FixPointDetail>(`${tasks(projectId)}/${inspectionId}`, options);
  if (reply && reply.data?.id === undefined) throw new RequestError(t('服务器没有返回数据'));
  return reply;
};

export const getFixPointInspectionList = ({ projectId, ...filter }: TaskQuery, options?: RequestOptions) =>
  list<FixPointTask[]>(tasks(projectId), filter, options);

export const getFixPointInspectionPageList = ({ projectId, ...filter }: TaskQuery) =>
  list<TaskPage>(`${tasks(projectId)}/page`, filter);

/** Saves the record of a task. With a result, the record is submitted. */
export const createFixPointInspection = (
  { projectId, inspectionId, props }: OfTask & { props: PointRecord },
  idempotencyKey?: string,
  options?: RequestOptions,
) =>
  requestJSON<unknown>(`${tasks(projectId)}/${inspectionId}`, {
    method: 'PUT',
    body: JSON.stringify(props),
    idempotencyKey,
    ...options,
  });

export const deleteFixPointTask = ({ projectId, inspectionId }: OfTask) =>
  send('DELETE', `${tasks(projectId)}/${inspectionId}`);

interface TaskAssignment {
  userIdTo: Id;
  userNameTo: string;
  taskIds: Id[];
  files: [];
}

/** Delegates tasks to a colleague. */
export const assignFixPointTasks = (body: TaskAssignment, idempotencyKey?: string) =>
  send('POST', '/safety/fixedPoint/assignmentUser', body, idempotencyKey);
