/*
 * Handles patrols of fixed points: listing tasks, recording their results, handing them over and
 * showing the QR codes of the points. A task refers to its point by pointId, and the replies for
 * viewing tasks add the names of that point. Existing and temporary tasks are filled by the same
 * write function, which tells a submission from a draft by whether qualified is a boolean. The
 * committed flag it sets decides what is possible afterwards: only submitted tasks can be deleted,
 * and only the others can be recorded again or handed over.
 */
import { toString as drawCode } from 'qrcode';
import type { Context } from '../context';
import { moduleRights } from '../data/features';
import { fixedPointModule, fixedPointTarget } from '../data/features/fixedPoints';
import { firms } from '../data/firms';
import { codeOf, emptyTask, fixedPoints, type PointTask, pointTasks } from '../data/fixedPoints';
import { people } from '../data/people';
import { projects } from '../data/projects';
import { need, removeAll, save, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { del, get, html, post, put } from '../router';
import { toTime } from '../siteDays';

const safetyTarget = 'STD_Field_Tellan_Safety_Patrol_Record_For_Mobile';
/** For this tenant, patrols of fixed points are safety records. */
const safetyTenant = '103';

const rights = ({ member }: Context) => [
  ...moduleRights(fixedPointModule, member.role),
  ...(member.tenantId === safetyTenant
    ? [{ authTargetCode: safetyTarget, actionRights: ['BrowseAll', 'ModifySelf'] }]
    : []),
];

const shown = (context: Context, task: PointTask) => {
  const { name, pointTypeName, segmentName, treePathName } = need(context.state.of(fixedPoints), task.pointId);
  return { ...task, name, pointTypeName, segmentName, treePathName };
};

/**
 * The firm is reached in two steps: the task's user gives the deptId, and this selects the firm
 * within the same project. If the person is not found, name and phone stay undefined.
 */
const detail = (context: Context) => {
  const task = needTask(context, context.param('id'));
  const person = people().find((one) => one.userId === task.userId);
  const firm = context.state.of(firms).find((one) => one.projectId === task.projectId && one.deptId === person?.deptId);
  // Null means that there is no result yet, so it must be tested before the boolean; otherwise it
  // would be shown as NOT_NORMAL.
  const result = task.qualified === null ? null : task.qualified ? 'NORMAL' : 'NOT_NORMAL';
  return {
    ...shown(context, task),
    userName: person?.name,
    phone: person?.phone,
    userCompanyName: firm?.coperationName,
    result,
  };
};

const ofProject = (context: Context) => context.ofProject(pointTasks);

const needTask = (context: Context, id: number | string) => need(ofProject(context), id);

/** True if a time is within the range in the query. The end is exclusive, and an empty value means no limit. */
const lies = (context: Context, time: number, from: string, until: string) => {
  // A task at exactly the start is included and one at exactly the end is not, so adjacent ranges
  // do not return a task twice.
  const [start, end] = [context.query(from), context.query(until)];
  return (!start || time >= toTime(start)) && (!end || time < toTime(end));
};

function select(context: Context) {
  context.mustHold(fixedPointTarget, 'BrowseAll');
  // Splitting an empty string gives one empty entry. The filter removes it, so an empty parameter
  // becomes an empty list, which sets no limit.
  const listed = (name: string) => context.query(name).split(',').filter(Boolean);
  const [states, results] = [listed('state'), listed('qualified')];
  // Results are compared as text: 'true', 'false', or 'null' for tasks without a result. Sorting
  // works on the filtered copy, with the latest start first and equal starts by ascending id.
  return ofProject(context)
    .filter(
      (one) =>
        (!states.length || states.includes(String(one.state))) &&
        (!results.length || results.includes(String(one.qualified))) &&
        lies(context, one.taskStartDate, 'startDate', 'endDate') &&
        lies(context, one.createTime, 'createStartDate', 'createEndDate'),
    )
    .sort((a, b) => b.taskStartDate - a.taskStartDate || a.id - b.id)
    .map((one) => shown(context, one));
}

interface PatrolRecord extends Pick<PointTask, 'description' | 'files' | 'videos' | 'cleanVehicleNum' | 'postNoteNum'> {
  qualified?: boolean;
}

/**
 * Members of the safety tenant skip this check, while those of other tenants must hold ModifySelf
 * for fixed points.
 */
const maySubmit = (context: Context) => {
  if (context.member.tenantId !== safetyTenant) context.mustHold(fixedPointTarget, 'ModifySelf');
};

/** Saves the members that a form may set. A record with a result is submitted and can no longer be changed. */
function write(context: Context, task: PointTask) {
  const { description = '', files, videos, cleanVehicleNum, postNoteNum, qualified } = context.body<PatrolRecord>();
  const now = Date.now();
  // Submitting needs a description and at least one file, while a draft may lack both. These
  // checks run before the task is touched, so a refused submission keeps the previous draft.
  const isSubmitted = typeof qualified === 'boolean';
  if (isSubmitted && !description) throw new Refusal(400, '请填写现场描述情况！');
  if (isSubmitted && !files?.length) throw new Refusal(400, '请添加照片！');
  // Replaces these fields as a whole: one that the request omits is reset rather than kept.
  Object.assign(task, {
    description,
    files: files ?? [],
    videos: videos ?? [],
    cleanVehicleNum: cleanVehicleNum ?? null,
    postNoteNum: postNoteNum ?? null,
    updateTime: now,
    committed: 0,
  });
  if (!isSubmitted) return;
  // Only state 0 moves on to 1; a task in state 2, for example, would stay in 2.
  Object.assign(task, { committed: 1, qualified, commitTime: now, state: task.state === 0 ? 1 : task.state });
}

function record(context: Context) {
  maySubmit(context);
  const task = needTask(context, context.param('id'));
  const { id } = context.member;
  // Splitting makes ids match as a whole, so user 1 is not found in '12,15'. The user in userId
  // may still record the task after handing it over.
  const isExecutor = String(task.userId) === id || task.allAssignmentUserId.split(',').includes(id);
  if (!isExecutor) throw new Refusal(403, '您不是该任务的巡视人');
  if (task.committed === 1) throw new Refusal(409, '该任务已提交');
  write(context, task);
  return {};
}

/**
 * Builds and fills the task before saving it, so an invalid record leaves no task behind. The
 * project is taken from the point.
 */
function recordTemporary(context: Context) {
  maySubmit(context);
  const point = needPoint(context, context.query('pointId'));
  const now = Date.now();
  const task: PointTask = {
    ...emptyTask(now),
    id: context.newId(),
    projectId: point.projectId,
    pointId: point.id,
    taskType: 'TEMP',
    userId: Number(context.member.id),
    taskStartDate: now,
    taskEndDate: now,
  };
  write(context, task);
  return save(context.state.of(pointTasks), task).id;
}

const needPoint = (context: Context, id: string) => need(context.ofProject(fixedPoints), id);

const codeProblems = (): { pointId: number; description: string; userId: string }[] => [];

function reportCode(context: Context) {
  const { pointId, description } = context.body<{ pointId: number; description: string }>('pointId', 'description');
  needPoint(context, String(pointId));
  context.state.of(codeProblems).push({ pointId, description, userId: context.member.id });
  return {};
}

function tie(context: Context) {
  const task = needTask(context, context.param('id'));
  task.questionId = context.query('questionId');
  return { id: task.id };
}

function remove(context: Context) {
  const task = needTask(context, context.param('id'));
  context.mustHold(fixedPointTarget, 'DeleteSelf');
  if (task.committed !== 1) throw new Refusal(400, '只能删除已提交的任务');
  removeAll(context.state.of(pointTasks), String(task.id));
  return {};
}

/**
 * Checks all tasks before changing the first, so one unsuitable task stops the whole handover. The
 * userId stays with the giver, who can therefore hand the task over again, and the new assignee
 * replaces the previous one.
 */
function handOver(context: Context) {
  const wanted = context.body<{ userIdTo: number; userNameTo: string; taskIds: number[] }>('userIdTo', 'taskIds');
  context.mustHold(fixedPointTarget, 'ModifySelf');
  const firmOf = (id: number | string) => people().find((one) => String(one.userId) === String(id))?.deptId;
  const { id } = context.member;
  if (firmOf(wanted.userIdTo) !== firmOf(id)) throw new Refusal(400, '只能转派给本单位人员');
  const tasks = wanted.taskIds.map((taskId) => need(context.state.of(pointTasks), taskId));
  if (tasks.some((one) => String(one.userId) !== id || one.committed === 1)) {
    throw new Refusal(400, '只能转派本人的待巡视任务');
  }
  for (const task of tasks) task.allAssignmentUserId = String(wanted.userIdTo);
  return {};
}

/** A page with the QR codes of the fixed points, for scanning them with a camera. */
async function codes(context: Context) {
  const all = context.state.of(projects);
  // Promise.all keeps the order of the points, whichever drawing finishes first. The margin is the
  // blank border around a code, measured in its modules, which scanners need to find it.
  const cards = await Promise.all(
    context.state.of(fixedPoints).map(async (point) => {
      const project = all.find((one) => one.id === point.projectId);
      const code = await drawCode(codeOf(point), { type: 'svg', margin: 4 });
      return `<figure>${code}<figcaption>${project?.name}<br>${point.name}</figcaption></figure>`;
    }),
  );
  return html(`<!doctype html><html lang="zh"><meta charset="utf-8">
<meta name="viewport" content="width=device-width,initial-scale=1"><title>巡视点二维码</title>
<style>body{font:16px/1.6 system-ui,sans-serif;display:flex;flex-wrap:wrap}figure{width:280px;margin:16px;text-align:center}</style>
${cards.join('\n')}`);
}

const tasks = '/safety/:projectId/fixedPointInspectionTasks';

export const routes = [
  get(`/uaa/auths/moduleAuthTargets/${fixedPointModule}`, rights),
  get(`/uaa/auths/moduleAuthTargets/${fixedPointTarget}`, rights),
  get(tasks, select),
  get(`${tasks}/page`, (context) => toPage(context, select(context))),
  get(`${tasks}/:id`, detail),
  put(`${tasks}/:id`, record),
  del(`${tasks}/:id`, remove),
  put(`${tasks}/:id/questionId`, tie),
  post(`${tasks}/temporary`, recordTemporary),
  post(`${tasks}/qrCodeProblem`, reportCode),
  get('/safety/:projectId/fixedPointInspectionPoints/:id', (context) => needPoint(context, context.param('id'))),
  post('/safety/fixedPoint/assignmentUser', handOver),
  get('/demo/codes', codes, 'everybody'),
];
