/*
 * Takes a failed measurement through rectification and review until it passes. `rectify` moves it
 * from `unrectified` to `unreviewed`, and `finishReview` moves it on to `qualified` or to the
 * state from `failedState`, which can start another round. Each finished step is appended to
 * `progress`, while a review in the making waits in the measurement's `review` field, one at a
 * time. `ownTask` and `toReview` check right, person and state before a step may start.
 */
import {
  bill,
  checkResult,
  type Form,
  failedState,
  type Id,
  isAssigned,
  isMine,
  ofProject,
  withRecords,
} from '../../bills/measurement';
import { movedOn, whoAsks } from '../../bills/service';
import type { Context } from '../../context';
import type { MeasurementBill, Progress, Review } from '../../data/measurement/measurementBills';
import { Refusal } from '../../refusal';
import { del, get, post, put, Reply } from '../../router';

/**
 * Appends a finished step under the name of the current member. `more` is spread last, so its
 * values replace the defaults: a rectification keeps `isOk` null, a review brings its own.
 */
function addProgress(
  context: Context,
  one: MeasurementBill,
  more: Pick<Progress, 'id' | 'billType'> & Partial<Progress>,
) {
  const { id: handlerId, name, title } = whoAsks(context);
  const now = Date.now();
  one.progress.push({
    handlerId,
    handlerName: name,
    handlerTitle: title,
    commitTime: now,
    isOk: null,
    description: '',
    lastRectificationDate: null,
    files: [],
    ...more,
  });
  one.updateTime = now;
}

/** A bill that the member has to rectify. */
function ownTask(context: Context, id: Id) {
  context.mustHold('Measurement_Rectification', 'ModifyGrant');
  const one = bill(context, id);
  // The responsible user may act without being assigned. The stored id is turned into text because
  // the member's id is text.
  const isResponsible = String(one.responsibleUserId) === context.member.id;
  if (!isResponsible && !isAssigned(context, one)) throw new Refusal(403, '该任务未分派给您，您无法处理');
  if (one.qcState !== 'unrectified') throw movedOn();
  return one;
}

function rectify(context: Context) {
  const form = context.body<Pick<Progress, 'description' | 'files'> & { inspectionId: Id }>('inspectionId');
  const one = ownTask(context, form.inspectionId);
  const { description, files = [] } = form;
  addProgress(context, one, { id: context.newId(), billType: '整改', description, files });
  // Leaving `unrectified` makes `ownTask` refuse the same form if it is sent twice.
  one.qcState = 'unreviewed';
}

function assign(context: Context) {
  const form = context.body<Pick<MeasurementBill, 'assignmentUsers'> & { inspectionId: Id }>(
    'inspectionId',
    'assignmentUsers',
  );
  const one = ownTask(context, form.inspectionId);
  // The list is replaced, not extended. The state stays `unrectified`, as handing out the task is
  // no progress yet.
  one.assignmentUsers = form.assignmentUsers;
  one.updateTime = Date.now();
}

/** A bill that its creator has to review. */
function toReview(context: Context, id: unknown) {
  context.mustHold('Measurement_Review', 'ModifySelf');
  const one = bill(context, String(id));
  if (!isMine(context, one)) throw new Refusal(403, '只有创建人可以复查单据');
  if (one.qcState !== 'unreviewed') throw movedOn();
  return one;
}

/**
 * The path holds the id of the review, not of the measurement, so the measurement is searched by
 * its review.
 */
const ownReview = (context: Context) => {
  const one = ofProject(context).find(({ review }) => String(review?.id) === context.param('id'));
  // Measurements without a review compare as the text 'undefined', so the review itself is tested
  // too, not just the match.
  if (!one?.review) throw new Refusal(404, '复查单不存在或已删除');
  // Called for its checks: a review can be touched only by the measurement's creator and only
  // while the measurement is `unreviewed`.
  toReview(context, one.id);
  return { one, review: one.review };
};

/** Send null explicitly, because the client would take an empty object for a review. */
const staged = (context: Context) =>
  bill(context, context.query('inspectionId')).review ?? new Reply('application/json; charset=utf-8', 'null');

function createReview(context: Context) {
  const form = context.body<Form>('records');
  const one = toReview(context, form.baseInfo?.inspectionId);
  const review: Review = {
    id: context.newId(),
    inspectionId: one.id,
    rectificationId: form.baseInfo?.rectificationId as Id,
    description: '',
    items: form.records ?? [],
  };
  // Replaces a review that was staged before. The measurement's state and `progress` stay as they
  // are until the review is submitted.
  one.review = review;
  return { id: review.id };
}

function keepReview(context: Context) {
  const { review } = ownReview(context);
  review.items = withRecords(review.items, context.body<Form>('records').records);
}

function createSubmittedReview(context: Context) {
  const answer = createReview(context);
  // `createReview` has already run the checks of `toReview` on this measurement in the same
  // request.
  const one = bill(context, context.body<Form>('baseInfo').baseInfo?.inspectionId as Id);
  if (one.review) finishReview(context, one, one.review);
  return answer;
}

function submitReview(context: Context) {
  const { one, review } = ownReview(context);
  finishReview(context, one, review);
}

/**
 * Turns the staged review into a step of `progress` and settles the measurement's state. The last
 * readings may come with the submission and are merged first.
 */
function finishReview(context: Context, one: MeasurementBill, review: Review) {
  const { stateInfo = {}, records } = context.body<Form>('stateInfo');
  const items = withRecords(review.items, records);
  // Nothing is stored before this check, so after a refusal the review is still staged and can be
  // submitted again.
  checkResult(items, {});
  const isOk = items.every((item) => item.isOk);
  const { needRectification, lastRectificationDate, description } = stateInfo;
  // The step takes over the review's id. Its deadline is null unless another rectification is
  // asked for.
  addProgress(context, one, {
    id: review.id,
    billType: '复查',
    isOk,
    items,
    description: String(description ?? ''),
    lastRectificationDate: needRectification ? Number(lastRectificationDate) : null,
  });
  one.isOk = isOk;
  one.needRectification = Boolean(needRectification);
  // Without a new demand the earlier deadline stays on the measurement. These fields are set
  // before `failedState` gets the measurement.
  if (needRectification) one.lastRectificationDate = lastRectificationDate;
  one.qcState = isOk ? 'qualified' : failedState(one);
  // Ends the staging: submitting the same review again finds no match and gets a 404.
  one.review = undefined;
}

function removeReview(context: Context) {
  // The measurement stays `unreviewed`, so a new review can be started.
  ownReview(context).one.review = undefined;
}

const root = '/measurement/:projectId';
const reviews = `${root}/measurementReviews`;

/** The steps after a failed measurement: the rectification, and measuring again. */
export const routes = [
  post(`${root}/measurementRectification/commit`, rectify),
  post(`${root}/measurementRectification/assignment`, assign),
  get(`${reviews}/staged`, staged),
  post(reviews, createReview),
  post(`${reviews}/commit`, createSubmittedReview),
  put(`${reviews}/:id`, keepReview),
  put(`${reviews}/:id/commit`, submitReview),
  del(`${reviews}/:id`, removeReview),
];
