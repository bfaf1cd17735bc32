/*
 * Carries a submitted bill through its later steps: rectifying, reviewing, handing either task to
 * others, and changing or withdrawing the latest step. The handlers finish their checks before
 * they touch the bill, then alter the bill object in place. A rectification moves qcState from
 * unrectified to unreviewed; a review sends it back or, once enough people accept, on to reviewed.
 * The steps array is the shared history: its end shows whether a request came too late, and the
 * reviewed marks are worked out from it.
 */
import type { Context } from '../context';
import { Refusal } from '../refusal';
import { type Bill, isDelayed, isPerson, type Person, rectifies, reviews, type Step } from './record';
import { type BillService, billsOfProject, movedOn, needBill, targetsOf, whoAsks } from './service';

type Id = number | string;

interface Form extends Pick<Step, 'description' | 'files' | 'videos'> {
  inspectionId: Id;
}

const day = 86_400_000;

const notYours = () => new Refusal(403, '该任务未分派给您，您无法处理');

/** A step that is sent again after a correction replaces its first version, unless another step has followed. */
function isCorrection(bill: Bill, id: number) {
  // With steps 11 and 12, id 12 gives true, id 11 throws because step 12 already builds on it, and
  // id 13 gives false, so the caller goes on to its checks for a new step.
  const known = bill.steps.some((step) => step.id === id);
  if (known && bill.steps.at(-1)?.id !== id) throw movedOn(bill);
  return known;
}

function addStep(context: Context, bill: Bill, id: number, form: Form, more: Pick<Step, 'billType'> & Partial<Step>) {
  const { id: handlerId, name, title, phone, firm } = whoAsks(context);
  const now = Date.now();
  // For a new step, delayed is judged by the state and deadline that applied before it. Callers
  // must therefore change qcState only after addStep, since isDelayed is false for a closed bill.
  // The spread of more comes last so that a review's deadline replaces the null above it.
  const step: Step = {
    id,
    handlerId,
    handlerName: name,
    handlerTitle: title,
    phone,
    coperationName: firm,
    commitTime: now,
    description: form.description,
    files: form.files ?? [],
    videos: form.videos ?? [],
    attachmentFiles: [],
    lastRectificationDate: null,
    delayed: isDelayed(bill),
    ...more,
  };
  // Dropping the same id first keeps one version of each step. The order survives, because
  // isCorrection lets only the last step be repeated.
  bill.steps = [...bill.steps.filter((one) => one.id !== id), step];
  bill.updateTime = now;
}

/** Marks who has accepted the latest rectification. After a rejection, the same people have to review again. */
function markReviewed(bill: Bill) {
  // A review round starts after a rectification or a rejecting review. Take 整改, an acceptance by 5
  // and a rejection by 6: the last start is index 2, slice(3) is empty, and nobody counts as
  // reviewed. Without the rejection the start is index 0, and 5 stays marked.
  const isStart = (step: Step) => step.billType === '整改' || Boolean(step.lastRectificationDate);
  const accepting = bill.steps.slice(bill.steps.findLastIndex(isStart) + 1);
  const mark = (person: Person) => ({
    ...person,
    reviewed: accepting.some(({ handlerId }) => isPerson(person, String(handlerId))),
  });
  bill.reviewers = bill.reviewers.map(mark);
  bill.reviewAssignmentUsers = bill.reviewAssignmentUsers.map(mark);
}

export function rectify(context: Context, service: BillService) {
  const { rectifyRight } = service;
  const form = context.body<Form & { flawId?: Id }>('inspectionId', ...(rectifyRight ? [] : ['flawId' as const]));
  const bill = needBill(context, service, form.inspectionId);
  context.mustHold(targetsOf(service, bill.inspectionType).rectify ?? '', rectifyRight ?? 'ModifyGrant');
  if (!rectifies(bill, context.member.id)) throw notYours();
  const id = context.newId();
  if (!isCorrection(bill, id)) {
    // The client names what it answers: the newest step, or the bill itself while there are no
    // steps. If flawId is absent, latest is compared with itself and only the state can refuse the
    // request.
    const latest = bill.steps.at(-1)?.id ?? bill.id;
    if (bill.qcState !== 'unrectified' || String(latest) !== String(form.flawId ?? latest)) throw movedOn(bill);
  }
  addStep(context, bill, id, form, { billType: '整改' });
  bill.qcState = 'unreviewed';
}

export function review(context: Context, service: BillService) {
  const form = context.body<Form & { status: string; rectificationId: Id; lastRectificationDate: number | '' }>(
    'inspectionId',
    'status',
  );
  const bill = needBill(context, service, form.inspectionId);
  const { id: memberId } = context.member;
  context.mustHold(targetsOf(service, bill.inspectionType).review ?? '', 'ModifySelf');
  const id = context.newId();
  if (!isCorrection(bill, id)) {
    // Compares with the last rectification, not the last step, because several reviewers may
    // answer the same one in turn.
    const latest = bill.steps.findLast((step) => step.billType === '整改')?.id ?? '';
    if (bill.qcState !== 'unreviewed' || String(latest) !== String(form.rectificationId)) throw movedOn(bill);
    // A correction skips this test: its first version has already marked the reviewer as reviewed,
    // so reviews() could refuse the very person who is correcting.
    if (!reviews(bill, memberId)) throw notYours();
  }
  const sendsBack = form.status === 'notAccepted';
  // An empty string becomes 0 and a missing value NaN. Both are falsy, so a rejection without a
  // deadline is refused below.
  const deadline = Number(form.lastRectificationDate);
  if (sendsBack && !deadline) throw new Refusal(400, '您还未选择整改期限!');
  if (sendsBack && deadline + day < Date.now()) throw new Refusal(400, '整改期限不能早于当前日期！');

  addStep(context, bill, id, form, { billType: '复查', lastRectificationDate: sendsBack ? deadline : null });
  // Has to run after addStep, whose new step it reads, and before the test for missing reviewers,
  // which reads the new marks.
  markReviewed(bill);
  if (sendsBack) bill.qcState = 'unrectified';
  else {
    // With multiReview the bill stays unreviewed until everyone in reviewers has accepted; people
    // in reviewAssignmentUsers are not waited for. Otherwise the first acceptance closes it.
    const isMissing = bill.multiReview && bill.reviewers.some((person) => !person.reviewed);
    bill.qcState = isMissing ? 'unreviewed' : 'reviewed';
  }
}

/** Assigns a rectification or review to other people. */
export function assign(context: Context, service: BillService, step: 'rectify' | 'review') {
  const form = context.body<{ inspectionId: Id; assignmentUsers: Person[] }>('inspectionId', 'assignmentUsers');
  const bill = needBill(context, service, form.inspectionId);
  const isReview = step === 'review';
  const target = targetsOf(service, bill.inspectionType)[step] ?? '';
  context.mustHold(target, isReview ? 'ModifySelf' : (service.rectifyRight ?? 'ModifyGrant'));
  if (bill.qcState !== (isReview ? 'unreviewed' : 'unrectified')) throw movedOn(bill);
  if (!(isReview ? reviews : rectifies)(bill, context.member.id)) throw notYours();
  // The new list replaces the old one, so an assignee who passes the task on without naming
  // themselves loses it. The responsible person keeps it, as rectifies() checks that field
  // separately.
  bill[isReview ? 'reviewAssignmentUsers' : 'assignmentUsers'] = form.assignmentUsers;
  bill.updateTime = Date.now();
}

/** The latest step of a bill. Only its author may change it, and only until the next step. */
function ownLastStep(context: Context, service: BillService) {
  const bill = billsOfProject(context, service).find(({ steps }) =>
    steps.some((step) => String(step.id) === context.param('id')),
  );
  if (!bill) throw new Refusal(404, '记录不存在或已删除');
  const step = bill.steps.at(-1);
  // The step exists but another has followed, which is a conflict and not a missing record.
  if (!step || String(step.id) !== context.param('id')) throw movedOn(bill);
  if (String(step.handlerId) !== context.member.id) throw notYours();
  return { bill, step };
}

export function editStep(context: Context, service: BillService) {
  const { step } = ownLastStep(context, service);
  const { description, files = [], videos = [] } = context.body<Form>('inspectionId');
  // Omitted files or videos become empty lists, so the client has to send the complete lists. A
  // review's outcome and deadline stay as they were.
  Object.assign(step, { description, files, videos });
}

/** Removes the latest step, so that the bill waits for it again. */
export function removeStep(context: Context, service: BillService) {
  const { bill, step } = ownLastStep(context, service);
  bill.steps = bill.steps.slice(0, -1);
  // Recomputed from the shortened history, so the author of a withdrawn acceptance can review
  // again while other acceptances of the round still count.
  markReviewed(bill);
  // Undoes the transition: a rectification is only added to an unrectified bill and a review only
  // to an unreviewed one.
  bill.qcState = step.billType === '整改' ? 'unrectified' : 'unreviewed';
  bill.updateTime = Date.now();
}
