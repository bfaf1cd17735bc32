import type { Id } from '#/core/ids';
import { type QueryValue, query } from '#/transport/query';
import { type RequestOptions, requestJSON } from '#/transport/request';
import type { BillFileRecord } from '../bills';

/** A place on site that is visited again and again; its code hangs there. */
export interface FixedPoint {
  name?: string;
  pointTypeName?: string;
  segmentName?: string;
  /** The area or place, with what it lies in. */
  treePathName?: string;
}

/** What somebody has found at a point. */
export interface PointRecord {
  description?: string;
  files?: BillFileRecord[];
  videos?: BillFileRecord[];
  /** Set once the record is handed in: whether all was well. */
  qualified?: boolean;
  /** Of patrols for electric bicycles. */
  cleanVehicleNum?: number;
  postNoteNum?: number;
  moduleCode?: string;
}

/** A visit that somebody owes to a point, or has made. */
export interface FixPointTask extends FixedPoint, PointRecord {
  id: Id;
  pointId?: Id;
  taskType?: string;
  state?: Id;
  /** Nothing while the task is untouched, 0 with a saved record, 1 once that was submitted. */
  committed?: number | boolean | null;
  /** The safety bill that was raised from the task. */
  questionId?: Id;
  userId?: Id;
  /** Who else may make the visit, joined by commas. */
  allAssignmentUserId?: string;
  taskStartDate?: number;
  taskEndDate?: number;
  updateTime?: number;
  /** Its record still waits on this device; a refused one with the server's reason. */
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
  return requestJSON<T>(text ? `${path}?${text}` : path, { method: 'GET', ...options });
};

export const getFixPointInfo = ({ projectId, pointId }: OfProject & { pointId: Id }) =>
  requestJSON<FixedPoint>(`/safety/${projectId}/fixedPointInspectionPoints/${pointId}`, { method: 'GET' });

export const getFixPointInspectionDetail = ({ projectId, inspectionId }: OfTask, options?: RequestOptions) =>
  requestJSON<FixPointDetail>(`${tasks(projectId)}/${inspectionId}`, { method: 'GET', ...options });

export const getFixPointInspectionList = ({ projectId, ...filter }: TaskQuery, options?: RequestOptions) =>
  list<FixPointTask[]>(tasks(projectId), filter, options);

export const getFixPointInspectionPageList = ({ projectId, ...filter }: TaskQuery) =>
  list<TaskPage>(`${tasks(projectId)}/page`, filter);

/** Keeps the record of a task; with a result it is handed in. */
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
  requestJSON<unknown>(`${tasks(projectId)}/${inspectionId}`, { method: 'DELETE', online: true });

interface TaskAssignment {
  userIdTo: Id;
  userNameTo: string;
  taskIds: Id[];
  files: [];
}

/** Hands tasks over to a colleague. */
export const assignFixPointTasks = (body: TaskAssignment, idempotencyKey?: string) =>
  requestJSON<unknown>('/safety/fixedPoint/assignmentUser', {
    method: 'POST',
    body: JSON.stringify(body),
    online: true,
    idempotencyKey,
  });
