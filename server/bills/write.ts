/*
 * Creates, changes, submits and deletes bills. For a write, the right is checked first, then
 * completeness if the bill is submitted, and only then is the id settled and an existing bill
 * tested for later work. The stored bill is rebuilt as a whole from defaults, form and protected
 * values, in that order. A submitted problem starts as unrectified, ready for the follow-up steps;
 * other submitted bills are closed at once.
 */
import type { Context } from '../context';
import { buildings, segments } from '../data/buildings';
import { people } from '../data/people';
import { removeAll, save } from '../recordLists';
import { Refusal } from '../refusal';
import type { Bill } from './record';
import { type BillService, movedOn, needBill, targetsOf, whoAsks } from './service';

const day = 86_400_000;

/**
 * Month 3 and day 7 give 0307, and id 12045 gives 045. The number repeats after 1000 ids, so bills
 * are identified by id and not by code.
 */
export const billCode = (prefix: string, id: number) => {
  const now = new Date();
  const date = [now.getFullYear(), now.getMonth() + 1, now.getDate()].map((part) => String(part).padStart(2, '0'));
  return `${prefix}_${date.join('')}_${String(id % 1000).padStart(3, '0')}`;
};

/**
 * Lets other code search these lists without testing for undefined. The spread passes on the same
 * array objects, so replace a list instead of pushing into it.
 */
const noLists = {
  reviewers: [],
  notificationUsers: [],
  assignmentUsers: [],
  reviewAssignmentUsers: [],
  files: [],
  videos: [],
  attachmentFiles: [],
  rectificationNotices: [],
};

/** Forms send null for an empty list. */
const withoutNulls = <Form extends object>(form: Form) =>
  Object.fromEntries(Object.entries(form).filter(([, value]) => value !== null)) as Form;

const createdBy = (context: Context) => {
  const { id, name, title, phone } = whoAsks(context);
  return { creatorId: id, creatorName: name, inspectionUserTitle: title, inspectionUserPhone: phone };
};

/** Members that a form cannot change, even if it sends them. */
const pick = ({ code, createTime, creatorId, creatorName, inspectionUserTitle, inspectionUserPhone, steps }: Bill) => ({
  code,
  createTime,
  creatorId,
  creatorName,
  inspectionUserTitle,
  inspectionUserPhone,
  steps,
  assignmentUsers: [],
  reviewAssignmentUsers: [],
});

/** Only the creator may change a bill, and only until someone has worked on it. */
function checkUntouched(context: Context, bill: Bill) {
  if (String(bill.creatorId) !== context.member.id) throw new Refusal(403, '只有创建人可以修改单据');
  // The state alone is not enough: a bill sent back by a review is unrectified again but has
  // steps, and an assignment also counts as work.
  const isOpen = bill.qcState === 'staged' || bill.qcState === 'unrectified';
  if (!isOpen || bill.steps.length || bill.assignmentUsers.length) throw movedOn(bill);
}

/** These fields are not required if the project has no such places. */
const places = { segmentId: segments, buildingId: buildings } as Record<string, typeof segments | typeof buildings>;

function checkComplete(context: Context, service: BillService, bill: Partial<Bill>, isProblem: boolean) {
  for (const [field, message] of service.required(bill, context)) {
    const known = places[field];
    // Skips a place field when the project has no records of that kind, as the user could not
    // choose one.
    if (known && !context.ofProject<{ projectId: string }>(known).length) continue;
    const value = bill[field];
    // An empty list is truthy and needs its own test.
    if (!value || (Array.isArray(value) && !value.length)) throw new Refusal(400, message);
  }
  if (!isProblem) return;
  // Comes before the exception for late bills, because those services still require a deadline,
  // just not a future one.
  if (!bill.lastRectificationDate) throw new Refusal(400, '您还未选择整改期限!');
  if (service.takesLateBills) return;
  // Allow one day of tolerance, since the client uses its own time zone.
  if (Number(bill.lastRectificationDate) + day < Date.now()) throw new Refusal(400, '整改期限不能早于当前日期！');
}

/** Saves a new or changed bill. A submitted one then waits for the next step. */
export function writeBill(
  context: Context,
  service: BillService,
  typeWord: string,
  submitted: boolean,
  sent = context.body<Partial<Bill>>(),
) {
  const type = service.types[typeWord];
  if (!type) throw new Refusal(404, '单据类型不存在');
  context.mustHold(type.check, 'ModifySelf');
  // Without this, a null from the form would overwrite the empty list from noLists.
  const form = withoutNulls(sent);
  // A missing needRectification counts as a problem; only an explicit false turns it off. Types
  // without a rectify right never have one.
  const isProblem = Boolean(type.rectify) && form.needRectification !== false;
  if (submitted) checkComplete(context, service, { ...form, inspectionType: type.code }, isProblem);

  const named = context.param('id');
  const all = context.state.of(service.bills);
  // A corrected form that is sent again gets the same id as the first time.
  const id = named ? needBill(context, service, named).id : context.newId();
  // Also finds the first version of a resent new form, which is then treated as a change and keeps
  // its code and creation data.
  const known = all.find((one) => one.id === id);
  if (known) checkUntouched(context, known);

  const now = Date.now();
  const responsible = context.state.of(people).find((one) => String(one.userId) === String(form.responsibleUserId));
  // Later spreads win: the form overrides the defaults, then creation data, steps and the fields
  // below override the form. The phone comes from the people records, and a qcState sent by the
  // client has no effect.
  const bill: Bill = {
    ...noLists,
    description: '',
    multiReview: false,
    ...form,
    ...(known
      ? pick(known)
      : { ...createdBy(context), code: billCode(service.prefix, id), createTime: now, steps: [] }),
    id,
    projectId: context.param('projectId'),
    inspectionType: type.code,
    needRectification: isProblem,
    responsibleUserPhone: responsible?.phone,
    updateTime: now,
    qcState: 'staged',
  };
  if (submitted) {
    bill.commitTime = now;
    // Without a problem nothing remains to be done, so the bill goes straight to its final state,
    // which depends on the type's code.
    const done = type.code.startsWith('acceptance') ? 'accepted' : 'reviewed';
    bill.qcState = isProblem ? 'unrectified' : done;
  }
  save(all, bill);
  return { id, code: bill.code };
}

export function removeBill(context: Context, service: BillService) {
  const bill = needBill(context, service, context.param('id'));
  // DeleteSelf is passed only for the member's own draft. Once a bill is submitted, even its
  // creator is checked for DeleteAll alone.
  const ownDraft = bill.qcState === 'staged' && String(bill.creatorId) === context.member.id;
  context.mustHold(targetsOf(service, bill.inspectionType).check, 'DeleteAll', ...(ownDraft ? ['DeleteSelf'] : []));
  removeAll(context.state.of(service.bills), String(bill.id));
}
