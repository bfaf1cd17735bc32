import type { Context } from '../context';
import {
  type StepDetail,
  type Task,
  type TaskStep,
  type TaskTemplate,
  taskGroups,
  tasks,
  taskTemplates,
} from '../data/tasks';
import { fileAddress, storeFile } from '../files';
import { need, save, toPage } from '../records';
import { Refusal } from '../refusal';
import { get, post } from '../router';
import { announcedUpload } from './uploads';

const day = 86_400_000;

const templatesOf = (context: Context) => {
  const group = need(taskGroups, context.param('groupId'));
  return taskTemplates.filter((one) => one.groupId === group.id);
};

/** Lists come without the steps. */
const listed = ({ stepInfoList, ...template }: TaskTemplate) => template;

interface NewTask {
  subject: string;
  remark?: string;
  opinion?: string;
  deadLine?: string;
  startPos?: string;
  targetId?: number | string;
  targetType?: string;
  extData?: object;
  taskAttachmentPropsList?: { uploadId?: string; name?: string; extData?: unknown }[];
  steps: Partial<TaskStep>[];
}

const listOf = (text = '') => text.split(',').filter(Boolean);

/** One entry for each person: who has to act, and who only reads. */
function detailsOf(context: Context, step: Partial<TaskStep>, state: StepDetail['state']): StepDetail[] {
  const entries = (ids = '', names = '', processorIdentification: StepDetail['processorIdentification']) =>
    listOf(ids).map((processorId, index) => ({
      id: context.newId(),
      processorId,
      processorName: listOf(names)[index] ?? '',
      processorIdentification,
      state,
      negotiations: [],
    }));
  return [
    ...entries(step.processorIds, step.processorNames, 'PROCESSOR'),
    ...entries(step.ccIds, step.ccNames, 'RECIPIENT'),
  ];
}

function submit(context: Context) {
  const form = context.body<NewTask>('subject', 'steps');
  const [own, ...steps] = form.steps;
  if (!own || !steps.length) throw new Refusal(400, '任务没有步骤');
  if (steps.some((one) => !one.processorIds)) throw new Refusal(400, '步骤没有执行人');
  const now = Date.now();
  const id = context.newId();
  const project = context.project(context.param('projectId'));
  const ids = steps.map(() => context.newId());
  let due = now;
  const made = steps.map((step, index): TaskStep => {
    due += (step.period ?? 1) * day;
    const state = index ? 'UNSTARTED' : 'PROCESSING';
    return {
      ...step,
      id: ids[index] ?? 0,
      taskId: id,
      orderno: index + 1,
      subject: step.subject ?? '',
      state,
      deadLine: due,
      deadLineState: '',
      nextStepId: ids[index + 1] ?? '',
      stepDetails: detailsOf(context, step, state),
    };
  });
  const task: Task = {
    id,
    projectId: project.id,
    deptId: project.id,
    deptName: project.name,
    subject: form.subject,
    remark: form.remark ?? '',
    opinion: form.opinion ?? '',
    startorId: context.member.id,
    startorName: context.user.name,
    startTime: now,
    deadLine: due,
    deadLineState: '',
    state: 'PROCESSING',
    targetId: form.targetId ?? null,
    targetType: form.targetType ?? '',
    extData: JSON.stringify(form.extData ?? {}),
    taskAttachmentInfoList: (form.taskAttachmentPropsList ?? []).map(({ uploadId, ...file }, index) => ({
      id: id * 10 + index,
      ...file,
      ...(uploadId && { objectId: uploadId }),
    })),
    steps: made,
  };
  return save(context.state.of(tasks), task);
}

/** Copies a file that has a signed address here to where attachments lie. */
async function copyObject(context: Context) {
  const { name, sourceObjectUrl } = context.body<{ name: string; sourceObjectUrl: string }>('name', 'sourceObjectUrl');
  if (!announcedUpload(context, context.query('operationCode'))) throw new Refusal(403, '上传凭证无效');
  if (new URL(sourceObjectUrl).origin !== context.request.origin) throw new Refusal(400, '文件地址无效');
  const answer = await fetch(sourceObjectUrl);
  if (!answer.ok) throw new Refusal(404, '文件不存在');
  const { objectId } = storeFile(context, name, Buffer.from(await answer.arrayBuffer()));
  return { data: { id: objectId, name, url: fileAddress(context, objectId) } };
}

/** What the user has started or has a part in, the latest first. */
const ownTasks = (context: Context) => {
  const { id } = context.member;
  const hasPart = ({ startorId, steps }: Task) =>
    startorId === id || steps.some((step) => step.stepDetails.some(({ processorId }) => processorId === id));
  return context.ofProject(tasks).filter(hasPart).reverse();
};

const groups = '/task/:projectId/taskSettingGroups';

export const routes = [
  get(groups, () => taskGroups),
  get(`${groups}/:groupId/taskSetting`, (context) => toPage(context, templatesOf(context).map(listed))),
  get(`${groups}/:groupId/taskSetting/:id`, (context) => need(templatesOf(context), context.param('id'))),
  post('/task/:projectId/tasks/submit', submit),
  get('/task/:projectId/tasks/relativewithme', (context) => toPage(context, ownTasks(context))),
  get('/task/:projectId/tasks/:id', (context) => need(context.ofProject(tasks), context.param('id'))),
  post('/pfo/v1/insecure/copyObjects', copyObject, 'everybody'),
];
