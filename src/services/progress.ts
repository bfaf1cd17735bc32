import type { Id } from '#/core/ids';
import type { Page } from './api/projects';
import { read, send } from './ask';
import type { BillFileRecord, BillPersonEntry } from './bills';
import type { QueryValues } from './query';

/** A stage of construction, or a group of them. */
export interface Stage {
  id: Id;
  name: string;
  parentId?: Id | null;
}

export const statisticGraphicProgressInspectionTypes = () =>
  read<Stage[]>('/statistic/graphicProgress/inspectionTypes');

/** How far a floor was at some day. */
export interface GraphicProgressRecord {
  id: Id;
  buildingName?: string;
  floorId?: Id;
  floorName?: string;
  inspectionTypeId?: Id;
  inspectionTypeName?: string;
  state?: string;
  photoDate?: number;
  description?: string;
  files?: BillFileRecord[];
  notificationUsers?: BillPersonEntry[];
  creatorId?: Id;
  creatorName?: string;
  inspectionUserTitle?: string;
  createTime?: number;
  updateTime?: number;
}

const records = (projectId: Id) => `/statistic/${projectId}/graphicProgress`;

export const getGraphicProgressList = (projectId: Id, values: QueryValues) =>
  read<Page<GraphicProgressRecord>>(records(projectId), values);

export const getGraphicProgress = (projectId: Id, id: Id) => read<GraphicProgressRecord>(`${records(projectId)}/${id}`);

export const deleteGraphicProgress = (projectId: Id, id: Id) => send('DELETE', `${records(projectId)}/${id}`);

export const createGraphicProgress = (projectId: Id, values: object, submitKey: string) =>
  send<{ id: Id }>('POST', records(projectId), { projectId, ...values }, submitKey, 'id');
