import { type Id, sameId } from '#/core/ids';
import { read, readList, readPage, send } from '#/transport/ask';
import type { QueryValue, QueryValues } from '#/transport/query';
import type { BillFileRecord } from '../bills';

/** Why a node is late, and when it will be finished. */
export interface NodeFeedback {
  reason?: 'OWNER_DEPT_UNFINISHED' | 'UPSTREAM_DEPT_UNFINISHED';
  reasonDescription?: string;
  /** A day, as "yyyy-MM-dd". */
  predictFinishDate?: string;
}

/** A task that a department of the owner has to finish on a site. */
export interface InternalNode {
  id: Id;
  name: string;
  state?: string;
  projectId: Id;
  projectName?: string;
  projectStageName?: string;
  segmentId?: Id;
  segmentName?: string;
  responsibleDeptId?: Id;
  responsibleUserName?: string;
  plannedEndDate?: number;
  actualEndDate?: number;
  files?: BillFileRecord[];
  attachmentDescription?: string;
  uncompletedFeedback?: NodeFeedback;
  star?: boolean;
  /** -1 for a yellow star, 1 for a green one. */
  starLevel?: number;
}

/** Removes empty values, which must not filter anything. */
const set = (values: QueryValues): QueryValues => {
  const isSet = (value: QueryValue) => (Array.isArray(value) ? value.length > 0 : value !== '' && value !== false);
  return Object.fromEntries(Object.entries(values).filter(([, value]) => isSet(value)));
};

/** The days are texts. The last day is excluded. */
export interface InternalNodeQuery {
  projectNames?: string[];
  /** Ids of stages, each of which is a separate project. */
  projectIds?: Id[];
  segmentIds?: Id[];
  responsibleDepts?: Id[];
  status?: string[];
  star?: boolean;
  startTime?: string;
  endTime?: string;
  roleId?: Id;
}

const statistics = '/plan/statistic/planTasks';

export const getInternalNodes = ({
  page = 0,
  size = 20,
  ...filter
}: InternalNodeQuery & { page?: number; size?: number }) =>
  readPage<InternalNode>(`${statistics}/taskNodeInfo`, {
    page,
    size,
    sort: ['plannedEndDate', 'desc'],
    ...set({ ...filter }),
  });

/** Loads the node again, because a list can stay open for a long time. */
export const getInternalNode = async (known: InternalNode): Promise<InternalNode> => {
  const { projectId, responsibleDeptId } = known;
  const filter = { projectIds: [projectId], responsibleDepts: responsibleDeptId ? [responsibleDeptId] : [] };
  return (await getInternalNodes({ ...filter, size: 1000 })).content.find(({ id }) => sameId(id, known.id)) ?? known;
};

/** Without a day, the server uses today. */
export const commitInternalNode = (projectId: Id, taskId: Id, actualEndDate?: string | null) =>
  send<InternalNode>(
    'PUT',
    `/plan/${projectId}/plans/tasks/completed/${taskId}`,
    actualEndDate ? { actualEndDate } : {},
    undefined,
    'answer',
  );

export const updateInternalNode = (
  projectId: Id,
  taskId: Id,
  attachment: Pick<InternalNode, 'attachmentDescription' | 'files'>,
  submitKey?: string,
) => send<InternalNode>('POST', `/plan/${projectId}/plans/tasks/${taskId}`, attachment, submitKey, 'answer');

export const nodeFeedback = (projectId: Id, taskId: Id, feedback: NodeFeedback, submitKey?: string) =>
  send<InternalNode>('PUT', `/plan/${projectId}/plans/uncompleted/feedback/${taskId}`, feedback, submitKey, 'answer');

interface Named {
  id: Id;
  name: string;
}

/** The filter options for the plans of the enterprise. */
export interface PlanChoices {
  projects?: { name: string; stages?: (Named & { segments?: Named[] })[] }[];
  responsibleDepts?: Named[];
  status?: { code: string; name: string }[];
}

export const statisticPlanTasksFilter = () => read<PlanChoices>(`${statistics}/filter`);

export const statisticPlanTasksResponsibleDepts = () => readList<Named>(`${statistics}/responsibleDepts`);

interface Counts {
  taskNumber?: number;
  finishedNumber?: number;
  delayFinishedNumber?: number;
}

export interface DeptFigures extends Counts {
  responsibleDeptId: Id;
  responsibleDeptName?: string;
  deptFinishRate?: number;
  /** Late because an earlier department was late. */
  upsteamDeptReasonNumber?: number;
  /** Set if the figures belong to one section. */
  projectName?: string;
  projectId?: Id;
  segmentId?: Id;
}

export interface RoleFigures extends Counts {
  roleId: Id;
  responderTitle?: string;
  responderFinishedRate?: number;
}

export interface TeamFigures {
  projectId: Id;
  projectName?: string;
  projectFinishedRate?: number;
  roles?: RoleFigures[];
}

type StatisticsQuery = Pick<InternalNodeQuery, 'startTime' | 'endTime' | 'projectNames' | 'projectIds' | 'segmentIds'>;

/** How well departments ("dept") or project teams ("title") keep their deadlines. */
export const statisticPlanTasksStatistics = <Kind extends 'dept' | 'title'>(kind: Kind, filter: StatisticsQuery) =>
  readList<Kind extends 'dept' ? DeptFigures : TeamFigures>(`${statistics}/${kind}Statistics`, set({ ...filter }));
