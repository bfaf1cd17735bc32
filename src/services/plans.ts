import type { Id } from '#/core/ids';
import { readList, readPage, readRecord, send } from '#/transport/ask';
import { requireList } from '#/transport/request';
import type { BillFileRecord } from './bills';
import { dictQueryFlatJson } from './dictionaries';

export interface Plan {
  id: Id;
  code?: string;
  planName?: string;
}

/** A month or a week of a plan. */
export interface PlanPeriod {
  id: Id;
  name: string;
  planId: Id;
}

/** The people who are responsible for a node now. */
interface NodePeople {
  responsibleDeptName?: string;
  responsibleUserName?: string;
  responsiblePersonId?: Id;
  feedbackUserId?: Id;
  feedbackUserName?: string;
  auditingPersonId?: Id;
  auditingPersonName?: string;
}

export type ExecuteState =
  'NOT_STARTED' | 'DELAY_START' | 'ON_SCHEDULE_START' | 'DELAY_UNFINISH' | 'ON_SCHEDULE_FINISH' | 'DELAY_FINISH';

export interface PlanNode extends NodePeople {
  id: Id;
  planId?: Id;
  /** The id of its history. */
  traceId?: Id;
  segmentId?: Id;
  segmentName?: string;
  taskNum?: string | number;
  name?: string;
  nodeLevel?: string;
  /** The type of its plan: "PLAN_MONTH", "PLAN_WEEK", or another value for the master plan. */
  type?: string;
  predecessorTask?: string;
  executeStateForProject?: ExecuteState;
  warningType?: 'Interim' | 'End' | null;
  plannedStartDate?: number;
  plannedEndDate?: number;
  actualStartDate?: number;
  actualEndDate?: number;
  operationType?: string | null;
  endOperationType?: string | null;
  formStartOperateFlowState?: string;
  formDelayStartOperateFlowState?: string;
  formEndOperateFlowState?: string;
  formDelayOperateFlowState?: string;
  uncompletedFeedback?: DelayFeedback | string;
  /** In days. */
  actualDuration?: number;
  attachments?: BillFileRecord[];
  /** Photos of the start. */
  startAttachments?: BillFileRecord[];
  planTaskTraceInfoWithDetail?: NodePeople & { id?: Id };
}

/** Why a node is late, and when it will be finished. Both spellings of a date have the same value. */
export interface DelayFeedback {
  delayReason?: string[];
  notCompleteReason?: string;
  rectification?: string;
  taskDescription?: string;
  predictFinishDate?: string;
  precditFinishDate?: string;
  predictStartDate?: string;
  precditStartDate?: string;
  description?: string;
  percent?: number;
  attachments?: BillFileRecord[];
  attachment?: BillFileRecord[];
}

/** A report on a node, or a reaction to a report. */
export interface PlanNodeTrace {
  id: Id;
  operateType?: string;
  operatorName?: string;
  createTime?: number;
  /** The day that the report is about, for any type of report. */
  precditFinishDate?: number | string;
  predictFinishDate?: number | string;
  actualStartDate?: number | string;
  operateMsg?: string;
  remark?: string;
  attachmentLists?: BillFileRecord[];
  uncompletedFeedback?: DelayFeedback | string;
  completionPercentage?: number;
  formState?: string;
  flowTaskId?: Id;
  formModuleCode?: string;
  formModuleName?: string;
}

export interface PlanNodeReview {
  id?: Id;
  /** 1 for the start, 2 for the finish. */
  dateType?: number;
  reviewState?: string;
  reviewDate?: number | string;
  operatorName?: string;
  createTime?: number;
  notificationUsers?: { userId?: Id; name?: string; userName?: string }[];
  images?: BillFileRecord[];
  files?: BillFileRecord[];
}

export interface PlanSupervision {
  id: Id;
  planTaskInfo?: PlanNode;
  taskInfo?: PlanNode;
  description?: string;
  segmentName?: string;
  inspectionCompanyName?: string;
  responsibleDeptName?: string;
  responsibleUserId?: Id;
  responsibleUserName?: string;
  responsiblePersonId?: Id;
  feedbackUserId?: Id;
  replyDate?: number | string;
  images?: BillFileRecord[];
  videos?: BillFileRecord[];
  notificationUsers?: { name?: string; userName?: string }[];
  hasReply?: boolean;
  replyInfo?: {
    replyDescription?: string;
    description?: string;
    images?: BillFileRecord[];
    videos?: BillFileRecord[];
  } | null;
}

/**
 * The current state of a node, which its trace contains. People may have been replaced or removed since the plan was
 * made. The server leaves out empty fields, so a missing one clears that of the plan.
 */
function withCurrentState(node: PlanNode): PlanNode {
  const { planTaskTraceInfoWithDetail: trace } = node;
  if (!trace) return node;
  const noPeople = {
    responsibleDeptName: undefined,
    responsibleUserName: undefined,
    responsiblePersonId: undefined,
    feedbackUserId: undefined,
    feedbackUserName: undefined,
    auditingPersonId: undefined,
    auditingPersonName: undefined,
  } satisfies Record<keyof NodePeople, undefined>;
  return { ...node, ...noPeople, ...trace, id: node.id, traceId: trace.id ?? node.traceId };
}

interface OfProject {
  projectId: Id;
}

interface OfPlan extends OfProject {
  planId: Id;
}

interface OfPeriod extends OfProject {
  /** The id of the period. */
  id: Id;
  queryType?: string;
}

interface Report extends OfProject {
  taskId: Id;
  props: object;
  submitKey?: string;
}

type NodeReport = Omit<Report, 'taskId'> & { id: Id };

const plans = (projectId: Id) => `/plan/${projectId}/plans`;
const all = { page: 0, size: 1000 };

const periodsOf =
  (planPeriodType: string) =>
  ({ projectId, planId }: OfPlan) =>
    readPage<PlanPeriod>(`${plans(projectId)}/period`, { planId, planPeriodType, ...all });

export const getProcessPlanList = ({ projectId }: OfProject) =>
  readPage<Plan>(plans(projectId), { latest: true, states: 'COMMITTED', ...all });

export const getProcessMonthPlanList = periodsOf('PLAN_MONTH');
export const getProcessWeekPlanList = periodsOf('PLAN_WEEK');

export const getProcessNodeList = async ({
  projectId,
  planId,
  queryType,
  includeAttachment = true,
}: OfPlan & { queryType?: string; includeAttachment?: boolean }) =>
  (await readList<PlanNode>(`${plans(projectId)}/${planId}/latest/tasks`, { includeAttachment, queryType })).map(
    withCurrentState,
  );

export const getMonthWeekNodeList = async ({ projectId, id, queryType }: OfPeriod) =>
  (await readList<PlanNode>(`${plans(projectId)}/period/${id}/tasks/withNodeDetail`, { queryType })).map(
    withCurrentState,
  );

export const getNodeDetail = async ({ projectId, planId, taskId }: OfPlan & { taskId: Id }) =>
  withCurrentState(await readRecord<PlanNode>(`${plans(projectId)}/${planId}/tasks/${taskId}/detail`));

export const getNodeHistory = ({ projectId, traceId }: OfProject & { traceId: Id }) =>
  readList<PlanNodeTrace>(`${plans(projectId)}/latest/tasks/app/trace/${traceId}`);

export const getNodeReviews = ({ projectId, taskId }: OfProject & { taskId: Id }) =>
  readList<PlanNodeReview>(`${plans(projectId)}/v2/latest/tasks/${taskId}/review`);

/** Reports with an approval flow use the second version of an address. */
const versionOf = (version = '') => (version ? '/v2' : '');

/** Confirms that a node has started or is finished. */
export const finishNode = ({ projectId, id, props, submitKey }: NodeReport, version?: string) =>
  send('PUT', `${plans(projectId)}${versionOf(version)}/latest/tasks/${id}/trace`, props, submitKey);

/** Applies for a delay, answers a warning, or judges such a report. */
export const traceNode = ({ projectId, taskId, props, submitKey }: Report, version?: string) =>
  send('PUT', `${plans(projectId)}${versionOf(version)}/latest/tasks/${taskId}/delay/trace`, props, submitKey);

export const processFeedback = ({ projectId, taskId, props, submitKey }: Report) =>
  send('PUT', `${plans(projectId)}/latest/tasks/${taskId}/trace`, props, submitKey);

export const reviewNode = ({ projectId, id, props, submitKey }: NodeReport) =>
  send('PUT', `${plans(projectId)}/v2/latest/tasks/${id}/review`, props, submitKey);

export const getSupervisions = ({ projectId, planId, showAll }: OfPlan & { showAll: boolean }) =>
  readList<PlanSupervision>(`${plans(projectId)}/v2/${planId}/latest/tasks/supervisions`, { showAll });

export const getNodeSupervisions = ({ projectId, planId, taskId }: OfPlan & { taskId: Id }) =>
  readList<PlanSupervision>(`${plans(projectId)}/v2/${planId}/latest/tasks/${taskId}/supervisions`);

export const superviseNode = ({ projectId, planId, id, props, submitKey }: NodeReport & { planId: Id }) =>
  send('POST', `${plans(projectId)}/v2/${planId}/latest/tasks/${id}/supervisions`, props, submitKey);

export const replyToSupervision = ({ projectId, planId, id, props, submitKey }: NodeReport & { planId: Id }) =>
  send('PUT', `${plans(projectId)}/v2/${planId}/latest/tasks/supervisions/${id}/reply`, props, submitKey);

/** The reasons for a delay. */
export const getProcessFeedbackReasons = async () => requireList(await dictQueryFlatJson('PlanTaskDelayDict'));
