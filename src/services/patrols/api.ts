import type { Id } from '#/core/ids';
import type { Page } from '#/transport/ask';
import { type QueryValues, query } from '#/transport/query';
import { requestJSON } from '#/transport/request';
import type { BillFileRecord, BillInfo, ProgressInfo } from '../bills';

/** What a company's patrol found. Each kind of patrol holds some of these fields. */
export interface PatrolInfo extends Partial<Omit<BillInfo, 'inspectionType' | 'flawLevel'>> {
  inspectionType?: string;
  flawLevel?: string;
  flawLevelName?: string;
  businessTypeId?: Id;
  otherCheckItemCode?: string;
  otherCheckItemName?: string;
  /** Where exactly; older records hold it under the second name. */
  specificLocation?: string;
  location?: string;
  taskItemId?: Id;
}

/** A step taken with what was found. */
export interface PatrolStep extends Partial<Omit<ProgressInfo, 'billType' | 'flawLevel'>> {
  billType?: string;
  createTime?: number;
  /** A word that is shown as it is. */
  flawLevel?: string;
  /** What was done. */
  rectification?: string;
}

export interface PatrolDetail {
  inspectionInfo: PatrolInfo;
  /** Oldest first. */
  progressInfos?: PatrolStep[];
}

export type PatrolFiles = { files?: BillFileRecord[]; videos?: BillFileRecord[] };

/** Where the records of a kind of patrol are created; each lies below it under its id. */
export const patrolPath = (projectId: Id, inspectionType: string, id?: Id): string =>
  `/statistic/${projectId}/projectInspections/${inspectionType}${id === undefined ? '' : `/${id}`}`;

/** A page of the records of all kinds, those changed last first. */
export const getPatrols = (projectId: Id, wanted: QueryValues) =>
  requestJSON<Page<PatrolInfo>>(`/statistic/${projectId}/projectInspections?${query(wanted)}`, { method: 'GET' });

export const getPatrol = (projectId: Id, inspectionType: string, id: Id) =>
  requestJSON<PatrolDetail>(patrolPath(projectId, inspectionType, id), { method: 'GET' });

/** JSON text: for each kind of patrol the usual people of the sections. */
export const getPatrolPeople = (projectId: Id) =>
  requestJSON<{ value?: string }>(
    `/statistic/${projectId}/InspectionAssociations/projectInspection?projectId=${projectId}`,
    { method: 'GET' },
  );
