/*
 * Serves the task templates and the tasks of a project, from submission through each decision to
 * the end. Lists and counts are filtered from the project's tasks by the part that the member has
 * in them. All decisions pass through act, which receives the tasks, the ID from the path and the
 * member's verdict. A separate route copies an uploaded file into the attachments.
 */
import type { Context } from '../context';
import { type TaskTemplate, taskGroups, taskTemplates } from '../data/tasks';
import { fileAddress, storeFile } from '../files';
import { need, save, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { get, patch, post, put } from '../router';
import { tasks } from '../tasks/seeds';
import type { Task } from '../tasks/workflow';
import { act, makeTask, type NewTask, waitsFor } from '../tasks/workflow';
import { announcedUpload } from './uploads';

const templatesOf = (context: Context) => {
  // The group is looked up first, so that an unknown ID is handled by need instead of looking like
  // a group without templates.
  const group = need(taskGroups, context.param('groupId'));
  return taskTemplates.filter((one) => one.groupId === group.id);
};

/** Lists contain templates without their steps. */
const listed = ({ stepInfoList, ...template }: TaskTemplate) => template;

const ofProject = (context: Context) => context.ofProject(tasks);

/** The tasks that wait for the user, the most urgent first. */
const waitingTasks = (context: Context) =>
  ofProject(context)
    .filter((task) => waitsFor(task, context.member.id))
    .sort((a, b) => (a.deadLine ?? 0) - (b.deadLine ?? 0));

function submit(context: Context) {
  // Names the fields that the body is checked for; the rest of the form goes to makeTask as sent.
  const form = context.body<NewTask>('subject', 'steps');
  const project = context.project(context.param('projectId'));
  // The ID comes from the membership, but the name from the user's account. Neither is taken from
  // the form, so a task cannot be submitted in another person's name.
  const starter = { id: context.member.id, name: context.user.name };
  // The time and the source of IDs are passed in, so makeTask needs no access to the context.
  // newId is a function because it can be called more than once.
  return save(
    context.state.of(tasks),
    makeTask(form, { project, starter, now: Date.now(), newId: () => context.newId() }),
  );
}

/** The tasks that the user has started or taken part in, the latest first. */
const relatedTasks = (context: Context) => {
  const { id } = context.member;
  // Only the exact text false leaves out the tasks that still wait for the member; a missing
  // parameter keeps them.
  const withWaiting = context.query('includeProcessing') !== 'false';
  // The starter has a part even without an entry in a step. Otherwise one entry in any step is
  // enough, including steps that are not the current one.
  const hasPart = ({ startorId, steps }: Task) =>
    startorId === id || steps.some((step) => step.stepDetails.some(({ processorId }) => processorId === id));
  // Tasks with the same start time are ordered by the higher ID, which keeps the pages stable.
  return ofProject(context)
    .filter((task) => hasPart(task) && (withWaiting || !waitsFor(task, id)))
    .sort((a, b) => b.startTime - a.startTime || b.id - a.id);
};

/** Takes the user's action on a step. `id` is the user's entry in that step. */
const acting = (state: 'ENDED' | 'CONDITION' | 'REJECTED' | 'STOP') => (context: Context) => {
  interface Body {
    opinion?: string;
    stepDetailProps?: { state?: typeof state; opinion?: string };
  }
  const { opinion, stepDetailProps } = context.body<Body>();
  // Only the advance route lets the body choose the verdict, for example CONDITION. On the other
  // routes the state is fixed by the path, and a state in the body is ignored.
  const verdict = state === 'ENDED' ? (stepDetailProps?.state ?? state) : state;
  // The nested opinion wins over the outer one, and an empty text stands in if both are missing.
  return act(ofProject(context), Number(context.param('id')), {
    memberId: context.member.id,
    state: verdict,
    opinion: stepDetailProps?.opinion ?? opinion ?? '',
  });
};

/**
 * Confirms a task as a recipient: the same action as advancing, but with a fixed verdict and no
 * opinion, so the body is not read.
 */
const read = (context: Context) =>
  act(ofProject(context), Number(context.param('id')), { memberId: context.member.id, state: 'ENDED', opinion: '' });

/** Copies a file from a signed address of this server to the attachments. */
async function copyObject(context: Context) {
  const { name, sourceObjectUrl } = context.body<{ name: string; sourceObjectUrl: string }>('name', 'sourceObjectUrl');
  if (!announcedUpload(context, context.query('operationCode'))) throw new Refusal(403, '上传凭证无效');
  // Compared before the download, so that the server does not request an address of another origin
  // given in the body.
  if (new URL(sourceObjectUrl).origin !== context.request.origin) throw new Refusal(400, '文件地址无效');
  const answer = await fetch(sourceObjectUrl);
  if (!answer.ok) throw new Refusal(404, '文件不存在');
  // The whole file is held in memory before it is stored under a new object ID. The name comes
  // from the body, not from the source address.
  const { objectId } = storeFile(context, name, Buffer.from(await answer.arrayBuffer()));
  return { data: { id: objectId, name, url: fileAddress(context, objectId) } };
}

const groups = '/task/:projectId/taskSettingGroups';

export const routes = [
  get(groups, () => taskGroups),
  get(`${groups}/:groupId/taskSetting`, (context) => toPage(context, templatesOf(context).map(listed))),
  get(`${groups}/:groupId/taskSetting/:id`, (context) => need(templatesOf(context), context.param('id'))),
  post('/task/:projectId/tasks/submit', submit),
  get('/task/:projectId/tasks/processingbyme', (context) => toPage(context, waitingTasks(context))),
  get('/task/:projectId/tasks/countByConfig', (context) => ({ BK_TODO: waitingTasks(context).length })),
  get('/badge/:projectId/badges/fetchBadges', (context) => [
    { badgeKey: 'BK_TODO', data: waitingTasks(context).length },
  ]),
  get('/task/:projectId/tasks/relativewithme', (context) => toPage(context, relatedTasks(context))),
  get('/task/:projectId/tasks/:id', (context) => need(ofProject(context), context.param('id'))),
  put('/task/:projectId/tasks/advancenew/:id', acting('ENDED')),
  put('/task/:projectId/tasks/reject/:id', acting('REJECTED')),
  patch('/task/:projectId/tasks/stop/:id', acting('STOP')),
  put('/task/:projectId/tasks/recipient/:id', read),
  post('/pfo/v1/insecure/copyObjects', copyObject, 'everybody'),
];
