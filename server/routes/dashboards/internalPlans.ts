import type { Context } from '../../context';
import { type InternalNode, internalNodes, type NodeFile, nodeState } from '../../data/dashboards/nodes';
import { stages } from '../../data/dashboards/stages';
import { organisations } from '../../data/organisations';
import { people } from '../../data/people';
import { grouped, need, toPage } from '../../recordLists';
import { Refusal } from '../../refusal';
import { get, post, put } from '../../router';
import { timeOf } from '../../siteDays';

const shown = (node: InternalNode) => ({ ...node, state: nodeState(node) });

const list = (context: Context, name: string) => context.query(name).split(',').filter(Boolean);

/** True if a time is within the period of the request. The end is exclusive. */
export const inPeriod = (context: Context, time: number) =>
  time >= (timeOf(context.query('startTime')) ?? 0) && time < (timeOf(context.query('endTime')) ?? Infinity);

/** Only the enterprise with these dashboards gets their records. All others get an empty list. */
export const ofOwner = <T>(context: Context, records: readonly T[]): readonly T[] =>
  context.member.tenantId === '104' ? records : [];

/** The nodes that match the query, the latest first. */
function wanted(context: Context) {
  const isAmong = (name: string, value: unknown) => {
    const values = list(context, name);
    return !values.length || values.includes(String(value));
  };
  return ofOwner(context, context.state.of(internalNodes))
    .map(shown)
    .filter((node) => isAmong('projectNames', node.projectName))
    .filter((node) => isAmong('projectIds', node.projectId))
    .filter((node) => isAmong('segmentIds', node.segmentId))
    .filter((node) => isAmong('responsibleDepts', node.responsibleDeptId))
    .filter((node) => isAmong('status', node.state))
    .filter((node) => isAmong('roleId', node.roleId))
    .filter((node) => context.query('star') !== 'true' || node.star)
    .filter((node) => inPeriod(context, node.plannedEndDate))
    .sort((a, b) => b.plannedEndDate - a.plannedEndDate);
}

const count = (nodes: ReturnType<typeof wanted>, state: string) => nodes.filter((node) => node.state === state).length;

const counts = (nodes: ReturnType<typeof wanted>) => ({
  taskNumber: nodes.length,
  finishedNumber: count(nodes, 'FINISHED'),
  delayFinishedNumber: count(nodes, 'DELAY_FINISHED'),
});

const rate = (nodes: ReturnType<typeof wanted>) => {
  const { taskNumber, finishedNumber, delayFinishedNumber } = counts(nodes);
  return taskNumber ? Math.round((100 * (finishedNumber + delayFinishedNumber)) / taskNumber) : 0;
};

const departmentName = (context: Context, id: number) =>
  context.state.of(organisations).find((one) => one.id === String(id))?.name;

const ofDepartments = (context: Context) =>
  grouped(wanted(context), (node) => node.responsibleDeptId)
    .sort(([a], [b]) => a - b)
    .map(([responsibleDeptId, nodes]) => ({
      responsibleDeptId,
      responsibleDeptName: departmentName(context, responsibleDeptId),
      deptFinishRate: rate(nodes),
      ...counts(nodes),
      upsteamDeptReasonNumber: nodes.filter((one) => one.uncompletedFeedback?.reason === 'UPSTREAM_DEPT_UNFINISHED')
        .length,
    }));

const titles: Record<number, string> = { 71: '项目经理', 72: '工程经理', 73: '营销经理' };

const ofTeams = (context: Context) =>
  grouped(wanted(context), (node) => node.projectId)
    .sort(([a], [b]) => a - b)
    .map(([projectId, nodes]) => ({
      projectId,
      projectName: nodes[0]?.projectName,
      projectFinishedRate: rate(nodes),
      roles: grouped(nodes, (node) => node.roleId)
        .sort(([a], [b]) => a - b)
        .map(([roleId, own]) => ({
          roleId,
          responderTitle: titles[roleId],
          responderFinishedRate: rate(own),
          ...counts(own),
        })),
    }));

const choices = (context: Context) => ({
  projects: grouped(ofOwner(context, stages), (stage) => stage.projectName).map(([name, own]) => ({
    name,
    stages: own.map((stage) => ({
      id: stage.id,
      name: stage.name,
      segments: stage.segments.map((segment) => ({ id: segment.id, name: segment.name })),
    })),
  })),
  responsibleDepts: [501, 502].map((id) => ({ id, name: departmentName(context, id) })),
  status: [
    { code: 'IN_PROGRESS', name: '进行中' },
    { code: 'UNFINISHED', name: '逾期未完成' },
    { code: 'FINISHED', name: '按时完成' },
    { code: 'DELAY_FINISHED', name: '逾期完成' },
  ],
});

const node = (context: Context) => {
  const projectId = context.param('projectId');
  const own = context.state.of(internalNodes).filter((one) => String(one.projectId) === projectId);
  return need(own, context.param('id'));
};

const target = 'Tellan_Project_Internal_Node';

/** Throws unless the member belongs to the responsible department. */
export function mustBelong(context: Context, deptId: number) {
  const me = context.state.of(people).find(({ userId }) => String(userId) === context.member.id);
  if (me?.deptId !== deptId) throw new Refusal(403, '您不属于该节点的责任部门', 'ACTION_ACCESS_DENIED');
}

function complete(context: Context) {
  const found = node(context);
  const { actualEndDate } = context.body<{ actualEndDate?: string }>();
  if (actualEndDate) context.mustHold(target, 'ModifyAll');
  else {
    context.mustHold(target, 'ModifySelf');
    mustBelong(context, found.responsibleDeptId);
    if (found.actualEndDate) throw new Refusal(409, '该节点已完成，请刷新后查看');
  }
  found.actualEndDate = timeOf(actualEndDate) ?? Date.now();
  found.updateTime = Date.now();
  return shown(found);
}

function giveReason(context: Context) {
  const found = node(context);
  mustBelong(context, found.responsibleDeptId);
  if (found.uncompletedFeedback?.reason) throw new Refusal(409, '该节点已反馈，请刷新后查看');
  found.uncompletedFeedback = context.body<{ reason: string; reasonDescription: string }>(
    'reason',
    'reasonDescription',
  );
  found.updateTime = Date.now();
  return shown(found);
}

function document(context: Context) {
  const found = node(context);
  mustBelong(context, found.responsibleDeptId);
  const { files = [], attachmentDescription } = context.body<{ files?: NodeFile[]; attachmentDescription?: string }>();
  Object.assign(found, { files, attachmentDescription, updateTime: Date.now() });
  return shown(found);
}

const statistics = '/plan/statistic/planTasks';

export const routes = [
  get(`${statistics}/taskNodeInfo`, (context) => toPage(context, wanted(context))),
  get(`${statistics}/deptStatistics`, ofDepartments),
  get(`${statistics}/titleStatistics`, ofTeams),
  get(`${statistics}/filter`, choices),
  get(`${statistics}/responsibleDepts`, (context) => choices(context).responsibleDepts),
  put('/plan/:projectId/plans/tasks/completed/:id', complete),
  put('/plan/:projectId/plans/uncompleted/feedback/:id', giveReason),
  post('/plan/:projectId/plans/tasks/:id', document),
];
