import type { Id } from '#/core/ids';
import { read, readList, readPage, send } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';
import type { BillFileRecord, BillPersonEntry } from './bills';

/** A stage of construction, or a group of them. */
export interface Stage {
  id: Id;
  name: string;
  parentId?: Id | null;
}

export const statisticGraphicProgressInspectionTypes = () =>
  readList<Stage>('/statistic/graphicProgress/inspectionTypes');

/** The progress of a floor on one day. */
export interface GraphicProgressRecord {
  id: Id;
  buildingName?: string;
  floorId?: Id;
  floorName?: string;
  inspectionTypeId?: Id;
  inspectionTypeName?: string;
  state?: string;
  photoDate?: number;
  finishDate?: number;
  description?: string;
  files?: BillFileRecord[];
  notificationUsers?: BillPersonEntry[];
  creatorId?: Id;
  creatorName?: string;
  inspectionUserTitle?: string;
  createTime?: number;
  updateTime?: number;
}

/** The current progress of a floor. */
export interface FloorProgressRow {
  segmentId: Id;
  segmentName?: string;
  buildingId: Id;
  buildingName?: string;
  floorId: Id;
  floorName?: string;
  floorProperty?: string;
  state?: string;
  /** Set if no reports on the floor are allowed. */
  lock?: unknown;
  createTime?: number;
  /** The type of work that the floor has reached. Missing if the request was about one type. */
  inspectionTypeId?: Id | null;
  inspectionTypeName?: string;
  /** Whether there are cameras at the building. */
  isRelatedDevice?: boolean;
}

const records = (projectId: Id) => `/statistic/${projectId}/graphicProgress`;

export const getGraphicProgressList = (projectId: Id, values: QueryValues) =>
  readPage<GraphicProgressRecord>(records(projectId), values);

export const getGraphicProgress = (projectId: Id, id: Id) => read<GraphicProgressRecord>(`${records(projectId)}/${id}`);

export const deleteGraphicProgress = (projectId: Id, id: Id) => send('DELETE', `${records(projectId)}/${id}`);

export const createGraphicProgress = (projectId: Id, values: object, submitKey: string) =>
  send<{ id: Id }>('POST', records(projectId), { projectId, ...values }, submitKey, 'id');

/** The floors of all buildings, for one type of work. */
export const getStageSummary = (projectId: Id, inspectionTypeId?: Id) =>
  readList<FloorProgressRow>(`${records(projectId)}/stageSummary`, { inspectionTypeId });

/** Reports a floor as finished. */
export const fillStageSummary = (projectId: Id, values: object, submitKey: string) =>
  send('POST', `${records(projectId)}/summaryFilling`, values, submitKey);

/** The address that shows the cameras of a building. */
export const getMonitorAddress = async (projectId: Id, bidAreaId: Id, buildingId: Id) =>
  (
    await read<{ data?: string }>(`${records(projectId)}/redirect/getAppMonitorDataByBuildingId`, {
      bidAreaId,
      buildingId,
    })
  ).data;
