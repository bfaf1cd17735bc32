import { whoAsks } from '../bills/service';
import type { Context } from '../context';
import { qualityBills } from '../data/bills/qualityBills';
import { type Evaluation, type Sample, type SampleStep, samples } from '../data/samples';
import { find, need, save, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { get, post, put } from '../router';
import { tasks } from '../tasks/seeds';

const rights: Record<SampleStep, string> = {
  SELF: 'Tellan_Sample_Project_For_Mobile_Self',
  REVIEWER: 'Tellan_Sample_Project_For_Mobile_Review',
  RESPONSIBLE: 'Tellan_Sample_Project_For_Mobile_Final',
};

const me = (context: Context) => Number(context.member.id);
const ofProject = (context: Context) => context.ofProject(samples);
/**
 * Searches only the samples of the project in the path, so an id from another project is not
 * found.
 */
const sample = (context: Context) => need(ofProject(context), context.param('id'));

const ofStep = ({ evaluations }: Sample, step: SampleStep) => evaluations.filter((one) => one.evaluationType === step);
/**
 * Only a passed review counts. A reviewer who has turned the sample down still has to evaluate it.
 */
const hasPassed = (one: Sample, userId: number) =>
  ofStep(one, 'REVIEWER').some(({ creatorId, passed }) => passed && creatorId === userId);

/** The people who have to evaluate a sample next. */
const turnOf = (one: Sample): number[] => {
  // With reviewers 7 and 8, of whom 7 has passed the sample, the result is [8]. When 8 passes it
  // too, the result is empty, which evaluate takes as the end of the step.
  switch (one.state) {
    case 'SELF':
      return [one.constructionUserId];
    case 'REVIEWER':
      return one.reviewerIds.filter((id) => !hasPassed(one, id));
    case 'RESPONSIBLE':
      return [one.responsibleUserId];
    default:
      return [];
  }
};

const toEntry = (one: Sample) => {
  const { evaluations: _evaluations, reviewerIds, ...shown } = one;
  const reviews = ofStep(one, 'REVIEWER');
  // The ids of the reviewers are replaced by objects with their results; someone without a review
  // has passed false and no evaluationId. With no reviewers at all, reviewerEvaluationComplete is
  // true, because every holds for an empty list.
  return {
    ...shown,
    nextStep: one.state,
    reviewers: reviewerIds.map((userId) => {
      const own = reviews.find(({ creatorId }) => creatorId === userId);
      return { userId, evaluationId: own?.id, passed: own?.passed ?? false };
    }),
    reviewerEvaluationComplete: reviewerIds.every((userId) => hasPassed(one, userId)),
    finalEvaluationId: ofStep(one, 'RESPONSIBLE')[0]?.id ?? null,
  };
};

/**
 * These test a user's role in a sample whatever its state, unlike turnOf. A reviewer finds a
 * sample under REVIEWER even while it is still in SELF.
 */
const sources: Record<string, (one: Sample, userId: number) => boolean> = {
  SELF: ({ constructionUserId }, userId) => constructionUserId === userId,
  REVIEWER: ({ reviewerIds }, userId) => reviewerIds.includes(userId),
  RESPONSIBLE: ({ responsibleUserId }, userId) => responsibleUserId === userId,
};

function list(context: Context) {
  // Splitting an empty text gives one empty item. The filter drops it, so that an absent parameter
  // means no restriction.
  const [states, wanted] = ['states', 'sources'].map((name) => context.query(name).split(',').filter(Boolean));
  const inState = (one: Sample) =>
    !states?.length ||
    states.some((state) => (state === 'TODO' ? turnOf(one).includes(me(context)) : state === one.state));
  const shown = ofProject(context)
    .filter((one) => inState(one) && (!wanted?.length || wanted.some((source) => sources[source]?.(one, me(context)))))
    .sort((a, b) => b.updateTime - a.updateTime);
  return toPage(context, shown.map(toEntry));
}

const detail = (context: Context) => {
  const one = sample(context);
  return { acceptanceInfo: toEntry(one), evaluationInfos: one.evaluations };
};

const next: Record<SampleStep, Sample['state']> = { SELF: 'REVIEWER', REVIEWER: 'RESPONSIBLE', RESPONSIBLE: 'PASSED' };

function evaluate(context: Context) {
  const one = sample(context);
  const body = context.body<Evaluation>('evaluationType');
  const { evaluationType: step } = body;
  // The right depends on the step named in the body. The comparison with the sample's state below
  // then makes sure that this step is the current one.
  context.mustHold(rights[step] ?? '', 'ModifySelf');
  // Set when an existing evaluation is changed. The POST route has no such parameter and creates a
  // new one.
  const named = context.param('evaluationId');
  if (one.state !== step) throw new Refusal(409, '样板已进入下一步，请刷新后查看最新状态');
  if (!turnOf(one).includes(me(context))) throw new Refusal(403, '您不是当前处理人');
  if (body.passed && !body.description) throw new Refusal(400, '请填写验收意见描述！');
  // A change keeps the id of the evaluation and is open to its creator only. The turn check above
  // applies as well, so a reviewer who has already passed the sample cannot change the review.
  const known = named ? need(one.evaluations, named) : undefined;
  if (known && known.creatorId !== me(context)) throw new Refusal(403, '您没有操作权限');
  const id = known?.id ?? context.newId();
  const { description = '', passed = false, files = [], videos = [] } = body;
  save(one.evaluations, {
    ...known,
    id,
    evaluationType: step,
    ...{ description, passed, files, videos },
    creatorId: me(context),
    creatorName: whoAsks(context).name,
    createTime: Date.now(),
  });
  one.updateTime = Date.now();
  // Must follow the save, because turnOf reads the stored evaluations. With reviewers 7 and 8, the
  // pass by 7 leaves [8] and the state stays; the pass by 8 leaves nobody and the state becomes
  // RESPONSIBLE. In the other two steps one pass is enough, and a failed evaluation leaves the
  // state alone.
  if (!turnOf(one).length || (passed && step !== 'REVIEWER')) one.state = next[step];
  return { id };
}

function relate(context: Context) {
  const body = context.body<{
    evaluationId: number;
    qualityId: number;
    qualityType: string;
    qualityDescription: string;
  }>('evaluationId', 'qualityId', 'qualityType');
  const { evaluationId, qualityId, qualityType, qualityDescription = '' } = body;
  const evaluation = need(sample(context).evaluations, evaluationId);
  // An evaluation is linked to one bill at most. A second link is refused, not overwritten.
  if (evaluation.qualityInspectionInfo) throw new Refusal(409, '该评价已关联质量单');
  evaluation.qualityInspectionInfo = { qualityId, qualityType, qualityDescription };
  return {};
}

/** Links a bill to the task that was created from it. */
function relateRecords(context: Context) {
  const { id, relationId } = context.body<{ id: number; relationId?: number }>('id');
  const bill = find(context.ofProject(qualityBills), id);
  const task = relationId && find(context.ofProject(tasks), relationId);
  // Both records must belong to the project. If either is not found, nothing is linked and the
  // answer is the same.
  if (bill && task) Object.assign(bill, { reportingTaskId: String(task.id), taskName: task.subject });
  return {};
}

const root = '/quality/:projectId/sampleProject/acceptances';

export const routes = [
  get(root, list),
  get(`${root}/:id`, detail),
  post(`${root}/:id/evaluation`, evaluate),
  get(`${root}/:id/evaluation/:evaluationId`, (context) =>
    need(sample(context).evaluations, context.param('evaluationId')),
  ),
  put(`${root}/:id/evaluation/:evaluationId`, evaluate),
  post(`${root}/:id/qualityRelation`, relate),
  post('/safety/safety/relation/:projectId', relateRecords),
];
