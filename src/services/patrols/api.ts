import type { Id } from '#/core/ids';
import { read, readPage, readRecord } from '#/transport/ask';
import type { QueryValues } from '#/transport/query';
import type { BillFileRecord, BillInfo, ProgressInfo } from '../bills';

/** The findings of a company's patrol. Each type of patrol uses some of these fields. */
export interface PatrolInfo extends Partial<Omit<BillInfo, 'inspectionType' | 'flawLevel'>> {
  inspectionType?: string;
  flawLevel?: string;
  flawLevelName?: string;
  businessTypeId?: Id;
  otherCheckItemCode?: string;
  otherCheckItemName?: string;
  /** The exact place. Older records have it in `location`. */
  specificLocation?: string;
  location?: string;
  taskItemId?: Id;
}

/** A step that followed a finding. */
export interface PatrolStep extends Partial<Omit<ProgressInfo, 'billType' | 'flawLevel'>> {
  billType?: string;
  createTime?: number;
  /** A text that is shown unchanged. */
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

/** The path for new records of a type of patrol. With an id, the path of one record. */
export const patrolPath = (projectId: Id, inspectionType: string, id?: Id): string =>
  `/statistic/${projectId}/projectInspections/${inspectionType}${id === undefined ? '' : `/${id}`}`;

/** A page of the records of all types. The last changed come first. */
export const getPatrols = (projectId: Id, wanted: QueryValues) =>
  readPage<PatrolInfo>(`/statistic/${projectId}/projectInspections`, wanted);

export const getPatrol = (projectId: Id, inspectionType: string, id: Id) =>
  readRecord<PatrolDetail>(patrolPath(projectId, inspectionType, id));

/** JSON text with the usual people of each section, by type of patrol. */
export const getPatrolPeople = (projectId: Id) =>
  read<{ value?: string }>(`/statistic/${projectId}/InspectionAssociations/projectInspection`, { projectId });
