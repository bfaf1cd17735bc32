/*
 * Serves the nodes of a plan with the reports, approvals, reviews and supervisions that belong to
 * them. Nodes are read through `nodes`, which first applies the results of ended approval tasks,
 * so answers and checks see the current state. A report either changes the node at once or starts
 * an approval task, whose result a later `settle` carries over. The execution state is not stored:
 * `shown` derives it from the dates for each answer.
 */
import type { Context } from '../context';
import {
  type PlanFile,
  type PlanNode,
  type PlanReview,
  type PlanTrace,
  planId,
  planNodes,
  planPeopleOf,
  planPeriods,
  planSupervisions,
} from '../data/plans';
import { find, need, save, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { get, post, put } from '../router';
import { timeOf } from '../siteDays';
import { tasks } from '../tasks/seeds';
import type { Task } from '../tasks/workflow';
import { makeTask } from '../tasks/workflow';

const day = 86_400_000;

function executeState({ plannedStartDate, plannedEndDate, actualStartDate, actualEndDate }: PlanNode) {
  // The planned day itself still counts as on time. With a plan for 10 March at midnight, lateness
  // starts 24 hours later, at midnight on 11 March.
  const isLate = (planned: number, time = Date.now()) => time >= planned + day;
  // The furthest progress decides, so the end is tested before the start. A finished node is
  // judged by its actual end and not by today. Once a node has started, just the planned end
  // matters, and a late start no longer shows.
  if (actualEndDate) return isLate(plannedEndDate, actualEndDate) ? 'DELAY_FINISH' : 'ON_SCHEDULE_FINISH';
  if (actualStartDate) return isLate(plannedEndDate) ? 'DELAY_UNFINISH' : 'ON_SCHEDULE_START';
  return isLate(plannedStartDate) ? 'DELAY_START' : 'NOT_STARTED';
}

/**
 * Expands to four member names, such as `formDelayStartOperateFlowState`, so `reports` can point
 * to a member of the node in a type-checked way.
 */
type FlowState = `form${'Start' | 'DelayStart' | 'End' | 'Delay'}OperateFlowState`;

/** The effect of each type of report: the member that shows its approval, and the date that it sets. */
const reports: Record<string, { flowState: FlowState; date?: 'actualStartDate' | 'actualEndDate' }> = {
  确认开始: { flowState: 'formStartOperateFlowState', date: 'actualStartDate' },
  确认完成: { flowState: 'formEndOperateFlowState', date: 'actualEndDate' },
  申请延期开始: { flowState: 'formDelayStartOperateFlowState' },
  申请延期: { flowState: 'formDelayOperateFlowState' },
};

/**
 * Applies a confirmed start or finish. Requests for a delay have no `date` in `reports` and leave
 * the node as it is.
 */
function takeEffect(node: PlanNode, trace: PlanTrace) {
  const { date } = reports[trace.operateType] ?? {};
  if (!date) return;
  // For 确认开始 this member holds the actual start, because `report` stores `actualStartDate` there.
  node[date] = timeOf(trace.precditFinishDate);
  node.warningType = undefined;
  node.operationType = undefined;
  node.endOperationType = undefined;
}

/** Updates the reports whose approvals have ended. */
function settle(node: PlanNode, all: Task[]) {
  for (const trace of node.traces) {
    // Just reports that still wait for approval are looked up. Their `formState` changes below, so
    // repeated calls do not apply a result twice.
    const task = trace.formState === '审批中' && find(all, trace.flowTaskId ?? '');
    const report = reports[trace.operateType];
    if (!task || !report || task.state === 'PROCESSING') continue;
    // A task that is neither running nor `ENDED` counts as rejected.
    trace.formState = task.state === 'ENDED' ? '已通过' : '已驳回';
    // The remark becomes the last opinion that is not empty, across the steps of the task.
    trace.remark = task.steps.flatMap(({ stepDetails }) => stepDetails).findLast(({ opinion }) => opinion)?.opinion;
    node[report.flowState] = trace.formState;
    // A rejection is shown on the node but does not touch its dates.
    if (task.state === 'ENDED') takeEffect(node, trace);
  }
  return node;
}

/**
 * Even a plain read can change stored nodes here, because `settle` works in place. A handler that
 * bypasses this function may see approvals as still open.
 */
const nodes = (context: Context) => {
  const all = context.ofProject(tasks);
  return context.ofProject(planNodes).map((node) => settle(node, all));
};

/**
 * The histories are kept out of the answer but handed to `executeState`, which takes a complete
 * node. The people are spread after the node and replace members of the same name. `late` relies
 * on the `feedbackUserId` from there.
 */
const shown = ({ traces, reviews, ...node }: PlanNode) => ({
  ...node,
  ...planPeopleOf(node.projectId),
  type: 'PLAN_ALL',
  segmentId: 1,
  segmentName: '一标段',
  executeStateForProject: executeState({ traces, reviews, ...node }),
  planTaskTraceInfoWithDetail: { id: node.traceId, ...planPeopleOf(node.projectId) },
});

const nodeOf = (context: Context) => need(nodes(context), context.param('id'));

const ofPlan = (context: Context) => nodes(context).filter((node) => String(node.planId) === context.param('planId'));

const periods = (context: Context) => {
  const isAsked = ({ planPeriodType }: { planPeriodType: string }) =>
    planPeriodType === context.query('planPeriodType');
  return toPage(context, context.ofProject(planPeriods).filter(isAsked));
};

/** Everything that is planned for a part of the month or week. */
function ofPeriod(context: Context) {
  const { from, until } = need(context.ofProject(planPeriods), context.param('periodId'));
  // An overlap is enough. For a period from day 1 until day 8, a node that ends on day 1 is
  // included and one that starts on day 8 is not.
  return nodes(context)
    .filter(({ plannedStartDate, plannedEndDate }) => plannedStartDate < until && plannedEndDate >= from)
    .map(shown);
}

interface Report {
  operateType: string;
  operateMsg?: string;
  remark?: string;
  precditFinishDate?: string;
  /**
   * Used for 确认开始, where it takes the place of `precditFinishDate`.
   */
  actualStartDate?: string;
  feedbackMsg?: object;
  attachmentProps?: PlanFile[];
  /**
   * Either this or `flowTaskId` sends a report of a known type through an approval.
   */
  flowTemplateId?: string;
  formModuleCode?: string;
  formModuleName?: string;
  /**
   * The earlier task of a rejected report that is sent again.
   */
  flowTaskId?: number;
}

const mustBe = (context: Context, memberId: number) => {
  if (context.member.id !== String(memberId)) throw new Refusal(403, '该节点未分派给您，您无法处理');
};

/** Throws if another user has already reported on the node. */
function mustBeOpen(node: PlanNode, { operateType, flowTaskId }: Report) {
  const report = reports[operateType];
  // Types that contain 开始 concern the start and the others the end. A request to delay the start
  // is therefore refused once the node has started.
  if (operateType.includes('开始') ? node.actualStartDate : node.actualEndDate) {
    throw new Refusal(409, '节点状态已变化，请刷新后查看');
  }
  const state = report && node[report.flowState];
  // A running approval blocks another report of the same type. After a rejection the report must
  // name its task in `flowTaskId`. Types without an entry in `reports` have no approval state and
  // pass.
  if (state === '审批中' || (state === '已驳回' && !flowTaskId)) throw new Refusal(409, '该节点正在审批，请勿重复提交');
}

/** Requests an approval. A rejected report that is sent again uses its existing task. */
function askForApproval(context: Context, node: PlanNode, report: Report) {
  const project = context.project(context.param('projectId'));
  const starter = { id: context.member.id, name: context.user.name };
  const form = {
    subject: `${node.name} ${report.operateType}`,
    targetId: node.id,
    extData: { moduleComponentData: JSON.stringify({ planId: node.planId, id: node.id }) },
    steps: [{}, { subject: '监理审核', processorIds: '51', processorNames: '王监', period: 2 }],
  };
  const made = makeTask(form, { project, starter, now: Date.now(), newId: () => context.newId() });
  const earlier = find(context.ofProject(tasks), report.flowTaskId ?? '');
  // The task is built anew in both cases. If the earlier one is found, the new task takes over its
  // id, so the link from the trace leads to the new content.
  return save(context.state.of(tasks), earlier ? { ...made, id: earlier.id } : made).id;
}

/**
 * Settles an interim or final check of a node that waits for it. 中期退回 turns `operationType` into
 * 填报, while 到期确认 is stored under its own name. `endOperationType` follows just where it was
 * already set.
 */
function judge(context: Context, node: PlanNode, operateType: string) {
  mustBe(context, planPeopleOf(node.projectId).auditingPersonId);
  if (node.operationType !== '审批') throw new Refusal(409, '节点状态已变化，请刷新后查看');
  const next = operateType.endsWith('退回') ? '填报' : operateType;
  node.operationType = next;
  if (node.endOperationType) node.endOperationType = next;
}

const report = (context: Context) => {
  const body = context.body<Report>('operateType');
  const node = nodeOf(context);
  const { operateType, feedbackMsg, precditFinishDate, actualStartDate } = body;
  const trace: PlanTrace = {
    id: context.newId(),
    operateType,
    operatorName: context.user.name,
    createTime: Date.now(),
    precditFinishDate: timeOf(operateType === '确认开始' ? actualStartDate : precditFinishDate),
    operateMsg: body.operateMsg,
    remark: body.remark,
    attachmentLists: body.attachmentProps ?? [],
    uncompletedFeedback: feedbackMsg && JSON.stringify(feedbackMsg),
  };
  // The pattern matches four types, the confirmation and return of an interim or final check,
  // which belong to the auditing person. Other reports belong to the person who gives feedback.
  if (/^(中期|到期)(确认|退回)$/.test(operateType)) judge(context, node, operateType);
  else {
    mustBe(context, planPeopleOf(node.projectId).feedbackUserId);
    mustBeOpen(node, body);
    const kind = reports[operateType];
    const hasFlow = kind && (body.flowTemplateId || body.flowTaskId);
    // A known type with an approval has to wait. Without one, 申请延期 marks the node for a check of
    // its end, an unknown type asks for a check, and the remaining types take effect at once.
    if (kind && hasFlow) {
      trace.flowTaskId = askForApproval(context, node, body);
      trace.formState = '审批中';
      trace.formModuleCode = body.formModuleCode;
      trace.formModuleName = body.formModuleName;
      // The state is kept on the trace for `settle` and on the node for `mustBeOpen`, so both must
      // be set together.
      node[kind.flowState] = '审批中';
    } else if (operateType === '申请延期') {
      Object.assign(node, { warningType: 'End', operationType: '审批', endOperationType: '审批' });
    } else if (!kind) node.operationType = '审批';
    else takeEffect(node, trace);
    if (operateType === '申请延期') node.uncompletedFeedback = trace.uncompletedFeedback;
  }
  // Attachments and trace are added last, so a refused report leaves neither behind.
  node.attachments.push(...trace.attachmentLists);
  save(node.traces, trace);
  return {};
};

function review(context: Context) {
  context.mustHold('Tellan_Progress_Management_Review', 'ModifyAll');
  const body = context.body<PlanReview>('dateType', 'reviewState');
  // The id, name and time follow the body and overwrite values sent under those names.
  const entry = { ...body, id: context.newId(), operatorName: context.user.name, createTime: Date.now() };
  save(nodeOf(context).reviews, entry);
  return {};
}

const supervisions = (context: Context) => {
  const all = nodes(context);
  return context
    .ofProject(planSupervisions)
    .filter(({ nodeId }) => !context.param('id') || String(nodeId) === context.param('id'))
    .map((one) => ({ ...one, planTaskInfo: shown(need(all, one.nodeId)) }));
};

function supervise(context: Context) {
  context.mustHold('Tellan_Progress_Management_Supervision', 'ModifyAll');
  // `nodeOf` runs while the record is built, so an unknown node is refused before anything is
  // saved.
  const made = {
    ...context.body<{ description: string }>('description'),
    id: context.newId(),
    projectId: context.param('projectId'),
    nodeId: nodeOf(context).id,
    hasReply: false,
    replyInfo: null,
  };
  return { id: save(context.state.of(planSupervisions), made).id };
}

function reply(context: Context) {
  // In this address `:id` is the supervision, not the node.
  const one = need(context.ofProject(planSupervisions), context.param('id'));
  if (one.hasReply) throw new Refusal(409, '该督办已回复');
  // `replyInfo` takes the whole form, and `hasReply` closes the supervision to a second reply.
  Object.assign(one, { hasReply: true, replyInfo: context.body('replyDescription' as never) });
  return {};
}

/** The overdue nodes that the user has to report on. */
const late = (context: Context) =>
  nodes(context)
    .map(shown)
    .filter((node) => node.executeStateForProject.startsWith('DELAY_') && !node.actualEndDate)
    .filter((node) => context.member.id === String(node.feedbackUserId));

const plans = '/plan/:projectId/plans';

/**
 * The four trace addresses share `report`, which goes by `operateType` in the form and not by the
 * address. Asking for the traces of an unknown `traceId` gives an empty list instead of an error.
 */
export const routes = [
  get(plans, (context) =>
    toPage(context, [{ id: planId(context.param('projectId')), code: 'ZJH-01', planName: '总控计划' }]),
  ),
  get(`${plans}/period`, periods),
  get(`${plans}/latest/tasks/delay`, late),
  get(`${plans}/:planId/latest/tasks`, (context) => ofPlan(context).map(shown)),
  get(`${plans}/period/:periodId/tasks/withNodeDetail`, ofPeriod),
  get(`${plans}/:planId/tasks/:id/detail`, (context) => shown(nodeOf(context))),
  get(
    `${plans}/latest/tasks/app/trace/:traceId`,
    (context) => nodes(context).find(({ traceId }) => String(traceId) === context.param('traceId'))?.traces ?? [],
  ),
  get(`${plans}/v2/latest/tasks/:id/review`, (context) => nodeOf(context).reviews),
  get(`${plans}/v2/:planId/latest/tasks/supervisions`, supervisions),
  get(`${plans}/v2/:planId/latest/tasks/:id/supervisions`, supervisions),
  put(`${plans}/latest/tasks/:id/trace`, report),
  put(`${plans}/v2/latest/tasks/:id/trace`, report),
  put(`${plans}/latest/tasks/:id/delay/trace`, report),
  put(`${plans}/v2/latest/tasks/:id/delay/trace`, report),
  put(`${plans}/v2/latest/tasks/:id/review`, review),
  post(`${plans}/v2/:planId/latest/tasks/:id/supervisions`, supervise),
  put(`${plans}/v2/:planId/latest/tasks/supervisions/:id/reply`, reply),
];
