import type { Id } from '#/core/ids';
import { read, readList, send } from '#/transport/ask';
import { query } from '#/transport/query';
import type { BillFileRecord } from '../bills';
import type { BuildingNode } from './buildingPlans';
import type { InternalNode } from './internalPlans';

/** A stage and a period. The last day is excluded. */
export interface ReportPeriod {
  projectId: Id;
  startTime: string;
  endTime: string;
}

type SegmentPeriod = ReportPeriod & { segmentId: Id };

interface ReportSegment {
  id: Id;
  name: string;
  contractorName?: string;
}

const reports = '/rostavin-statistics/weekly/report';
const ofStage = (projectId: Id) => `${reports}/project/${projectId}`;

export const getInternalSegmentsList = ({ projectId, ...period }: ReportPeriod) =>
  readList<ReportSegment>(`${ofStage(projectId)}/plan/task/updated/segments`, period);

export const getInternalNodesList = ({ projectId, segmentId, ...period }: SegmentPeriod) =>
  readList<InternalNode>(`${ofStage(projectId)}/segment/${segmentId}/plan/tasks`, period);

export const getDeptSegmentsList = ({ projectId, ...period }: ReportPeriod) =>
  readList<ReportSegment>(`${ofStage(projectId)}/building/node/update/segments`, period);

export const getDeptNodesList = ({ projectId, segmentId, ...period }: SegmentPeriod) =>
  readList<BuildingNode>(`${ofStage(projectId)}/segment/${segmentId}/building/nodes`, period);

interface SegmentPicture {
  files?: BillFileRecord[];
}

const picture = (segmentId: Id) => `${reports}/segment/${segmentId}/building/plan/present/pictures`;

export const getDeptSegmentPicture = async ({ segmentId, startTime, endTime }: SegmentPeriod) =>
  (await read<SegmentPicture | undefined>(picture(segmentId), { startTime, endTime })) ?? {};

export const updateDeptSegmentPicture = ({
  segmentId,
  startTime,
  endTime,
  files,
}: SegmentPeriod & { files: BillFileRecord[] }) =>
  send<SegmentPicture>('POST', `${picture(segmentId)}?${query({ startTime, endTime })}`, files, undefined, 'answer');

/** A department's report on its work. Without an id, it is not written yet. */
export interface DeptReport {
  id?: Id;
  responsibleDeptId: Id;
  responsibleDeptName: string;
  description?: string;
  fillInTime?: number;
  startTime?: number;
}

export const getDeptsList = ({ projectId, ...period }: ReportPeriod) =>
  readList<DeptReport>(`${ofStage(projectId)}/plan/task/responsible/depts`, period);

/** Here the last day is included. */
export const reportCommit = (
  { projectId, responsibleDeptId, ...report }: ReportPeriod & { responsibleDeptId: Id; description: string },
  submitKey?: string,
) => send('POST', `${ofStage(projectId)}/responsible/depts/${responsibleDeptId}`, report, submitKey, 'answer');

const statistics = (projectId: Id) => `/rostavin-statistics/statistics/project/${projectId}`;

interface Areas {
  plannedArea?: number;
  completedArea?: number;
}

/** The buildings of a stage that are in the same state, with their completed area. */
export interface OperationItem extends Areas {
  projectState: string;
  /** In per cent. */
  completedRatio?: number;
  data?: (Areas & { buildingName: string })[];
}

export const getOperationList = ({ projectId, ...period }: ReportPeriod) =>
  readList<OperationItem>(`${statistics(projectId)}/operation`, period);

export interface GarageArea {
  name: string;
  description: string;
}

export interface Garage {
  /** Missing until the first report. */
  id?: Id;
  files?: BillFileRecord[];
  constructionProcess?: GarageArea[];
}

/** Returns an empty record before the first report, so that the user can write one. */
export const getGarageInfo = async ({ projectId }: { projectId: Id }) =>
  (await read<Garage | undefined>(`${statistics(projectId)}/garages`)) ?? {};

interface GarageReport {
  projectId: Id;
  props: Omit<Garage, 'id'>;
}

export const commitGarageInfo = ({ projectId, props }: GarageReport, submitKey?: string) =>
  send<Garage>('POST', `${statistics(projectId)}/garages`, props, submitKey, 'answer');

export const updateGarageInfo = ({ projectId, garageId, props }: GarageReport & { garageId: Id }, submitKey?: string) =>
  send<Garage>('PUT', `${statistics(projectId)}/garages/${garageId}`, props, submitKey, 'answer');
