/*
 * Keeps measurement bills from draft to result. A draft is laid out from forms until its creator
 * submits it; then it is qualified, unqualified or unrectified, and an unrectified bill goes back
 * and forth between rectification and review until a review settles it. The first measurement
 * stays in the bill's items, while each later step is appended to progress, and the lists combine
 * the two. The functions that fetch a bill for a step check right, person and state before they
 * return it, so the handlers change it without further tests.
 */
import { movedOn, whoAsks } from '../bills/service';
import { ownUnitType } from '../bills/units';
import { billCode } from '../bills/write';
import type { Context } from '../context';
import { elementTypeList, measureItem, measureTree, partials, participants } from '../data/measureItems';
import {
  type ItemRecord,
  type MeasurementBill,
  type MeasurementState,
  measurementBills,
  type Progress,
  type Review,
} from '../data/measurementBills';
import { find, need, removeAll, toPage } from '../records';
import { Refusal } from '../refusal';
import { del, get, post, put, Reply } from '../router';

type Id = number | string;

const check = 'Measurement_Check';

const ofProject = (context: Context) => context.ofProject(measurementBills);

/**
 * Ids may be numbers or strings, so they are compared as strings here and below.
 */
const isMine = (context: Context, { creatorId }: MeasurementBill) => String(creatorId) === context.member.id;

/** Whoever has begun a measurement keeps it to himself until he submits it. */
const visible = (context: Context) =>
  ofProject(context)
    .filter((one) => one.qcState !== 'staged' || isMine(context, one))
    .sort((a, b) => b.updateTime - a.updateTime);

/**
 * Searches only the bills of the current project. The id comes from the path unless a caller has
 * it from elsewhere.
 */
const bill = (context: Context, id: Id = context.param('id')) => need(ofProject(context), id);

const isAssigned = (context: Context, { assignmentUsers }: MeasurementBill) =>
  assignmentUsers.some((one) => String(one.userIdTo) === context.member.id);

/** Records take the place of those of the same item. */
const withRecords = (items: ItemRecord[], records: ItemRecord[] = []) =>
  items.map((item) => {
    // The fields of the record win over those of the item, and an item without a record stays as
    // it is. Records for items that are not in the list are ignored. New objects are built, so
    // callers can try out a result without changing the bill.
    const measured = records.find((one) => String(one.itemId) === String(item.itemId));
    return measured ? { ...item, ...measured } : item;
  });

/** The first measurement stays what it was; lists show how the items stand now. */
const summaryOf = (context: Context, one: MeasurementBill) => {
  const { progress, review: _review, items: measured, ...rest } = one;
  // Steps are applied oldest first, so the latest review decides. If an item failed at first and
  // passed in a review, the list shows it as passed while the bill's own items still say failed.
  // Rectifications carry no items and change nothing.
  const items = progress.reduce((latest, step) => withRecords(latest, step.items), measured);
  return {
    ...rest,
    isRectificationAssignment: isAssigned(context, one),
    items: items.map(({ itemId, itemName, isOk }) => ({ itemId, itemName, isOk })),
  };
};

const page = (context: Context, found: MeasurementBill[]) =>
  toPage(
    context,
    found.map((one) => summaryOf(context, one)),
    10,
  );

/**
 * Without a zone in the text the date is read in the server's local time. An empty day gives
 * undefined, which switches that bound off.
 */
const midnight = (day: string) => (day ? new Date(`${day}T00:00:00`).getTime() : undefined);

function list(context: Context) {
  // Drops empty values, so that a qcState parameter without a value means all states.
  const states = context.request.query.getAll('qcState').filter(Boolean);
  const [from, until] = [context.query('startDate'), context.query('endDate')].map(midnight);
  return page(
    context,
    visible(context).filter(
      ({ qcState, updateTime }) =>
        (!states.length || states.includes(qcState)) &&
        (!from || updateTime >= from) &&
        // The day after the last one ends the range.
        (!until || updateTime < until),
    ),
  );
}

/** Everything that was measured in the same place. */
function history(context: Context) {
  // A bill without a room matches only others without one, since undefined equals undefined.
  const { buildingId, roomId, floorId } = bill(context, context.query('id'));
  const isSamePlace = (one: MeasurementBill) =>
    one.buildingId === buildingId && one.floorId === floorId && one.roomId === roomId;
  return page(
    context,
    visible(context).filter((one) => one.qcState !== 'staged' && isSamePlace(one)),
  );
}

function search(context: Context) {
  const words = context.query('keywords');
  const names = ({ buildingName, floorName, elementName }: MeasurementBill) => [buildingName, floorName, elementName];
  // The names can be missing, hence the optional call.
  return page(
    context,
    visible(context).filter((one) => names(one).some((name) => name?.includes(words))),
  );
}

/**
 * Every state appears, even with a count of 0. Because visible is used, staged counts only the
 * user's own drafts.
 */
const countStates = (context: Context) =>
  (['staged', 'unrectified', 'unreviewed', 'unqualified', 'qualified'] satisfies MeasurementState[]).map((qcState) => ({
    qcState,
    count: visible(context).filter((one) => one.qcState === qcState).length,
  }));

/** A record with the parts of its item's standard by which the client lays it out. */
const withStandard = (record: ItemRecord) => {
  // An item that is not among the known ones goes out without a standard.
  const item = measureItem(record.itemId);
  return item
    ? { ...record, standard: item.standard, checkPointCount: item.checkPointCount, groupNum: item.groupNum }
    : record;
};

function detail(context: Context) {
  context.mustHold(check, 'BrowseAll');
  // Unlike in the lists, the first measurement and the later steps are shown apart, so the results
  // are not combined here.
  const { progress, review: _review, items, ...rest } = bill(context);
  const inspectionInfo = {
    ...rest,
    isRectificationAssignment: isAssigned(context, bill(context)),
    items: items.map(withStandard),
  };
  const progressInfos = progress.map((one) => (one.items ? { ...one, items: one.items.map(withStandard) } : one));
  return { inspectionInfo, progressInfos };
}

/**
 * Records may come at the top level or inside stateInfo; where both are present, the top level
 * wins.
 */
interface Form {
  baseInfo?: Record<string, unknown> & { items?: ItemRecord[] };
  stateInfo?: Record<string, unknown> & { records?: ItemRecord[] };
  records?: ItemRecord[];
}

function lay(one: MeasurementBill, { baseInfo, stateInfo, records }: Form) {
  if (baseInfo) {
    // The items are taken out because they must be merged, whereas the other fields simply
    // overwrite those of the bill.
    const { items, ...place } = baseInfo;
    Object.assign(one, place);
    if (items) {
      // Keeps what was already measured when the choice of items changes. If the bill has items 1
      // and 2 and the form names 2 and 3, then 2 keeps its values, 3 starts unjudged and 1 is
      // dropped.
      const known = (item: ItemRecord) => one.items.find((other) => String(other.itemId) === String(item.itemId));
      one.items = items.map((item) => known(item) ?? { ...item, isOk: null });
    }
  }
  const { records: ofState, inspectionId: _id, ...state } = stateInfo ?? {};
  Object.assign(one, state);
  // Must follow the change of items above, or records of newly chosen items would find nothing to
  // fill.
  one.items = withRecords(one.items, records ?? ofState);
  one.updateTime = Date.now();
}

const requiredFields: [string, string][] = [
  ['checkTypeCode', '检查类型'],
  ['deptTypes', '实测参与方'],
  ['buildingId', '实测区域'],
  ['items', '实测细项'],
];

function create(context: Context) {
  context.mustHold(check, 'ModifySelf');
  const form = context.body<Form>('baseInfo');
  const isEmpty = (value: unknown) => !value || (Array.isArray(value) && !value.length);
  // Empty lists count as missing too. All gaps are named in one message, so the user need not find
  // them one by one.
  const missing = requiredFields.filter(([field]) => isEmpty(form.baseInfo?.[field])).map(([, name]) => name);
  if (missing.length) throw new Refusal(400, `您还未选择${missing.join('、')}!`);

  const id = context.newId();
  // newId can return the id of a bill that exists already, which is how a repeated form is
  // recognised.
  const known = find(context.state.of(measurementBills), id);
  if (known) {
    // The form that began it has come once more; what was measured meanwhile stays.
    if (known.qcState !== 'staged') throw movedOn();
    lay(known, form);
    return { id, code: known.code };
  }
  const { id: creatorId, name, title } = whoAsks(context);
  const now = Date.now();
  const made: MeasurementBill = {
    id,
    code: billCode('SCSL', id),
    projectId: context.param('projectId'),
    inspectionType: 'inspection',
    qcState: 'staged',
    isOk: null,
    isManualSet: false,
    creatorId,
    creatorName: name,
    inspectionUserTitle: title,
    createTime: now,
    updateTime: now,
    assignmentUsers: [],
    items: [],
    progress: [],
  };
  // The bill starts without items and is filled by the same function as a repeated form, so both
  // give the same result. It joins the list only after that.
  lay(made, form);
  context.state.of(measurementBills).push(made);
  return { id, code: made.code };
}

/** The bill that the person who began it still measures. */
function ownDraft(context: Context) {
  context.mustHold(check, 'ModifySelf');
  const one = bill(context);
  // The person is tested before the state, so others learn that the bill is not theirs instead of
  // that it has moved on.
  if (!isMine(context, one)) throw new Refusal(403, '只有创建人可以修改单据');
  if (one.qcState !== 'staged') throw movedOn();
  return one;
}

/**
 * A draft may be saved with gaps; completeness is tested only on submission.
 */
const keep = (context: Context) => lay(ownDraft(context), context.body<Form>());

/**
 * Reads needRectification from the bill, so callers must have stored it before.
 */
const failed = (one: MeasurementBill): MeasurementState => (one.needRectification ? 'unrectified' : 'unqualified');

/** All items are judged, and where something is to be mended, somebody has to do it until some day. */
function checkResult(items: ItemRecord[], { needRectification, ...result }: Record<string, unknown>) {
  // An item without a judgement has isOk null, which is why the type is tested and not the value:
  // false is a valid result.
  if (!items.length || items.some((one) => typeof one.isOk !== 'boolean')) {
    throw new Refusal(400, '请填写完整测量信息');
  }
  const isMissing = ['lastRectificationDate', 'constructionCompanyId', 'responsibleUserId'].some(
    (name) => !result[name],
  );
  if (needRectification && isMissing) throw new Refusal(400, '请填写完整整改信息');
}

/**
 * The default fetches the draft named in the path and checks it. createSubmitted passes its bill
 * instead, because its path carries no id.
 */
function submit(context: Context, one = ownDraft(context)) {
  const form = context.body<Form>('stateInfo');
  // Tested on a merged copy before the bill is touched, so a refused submission leaves the draft
  // as it was.
  checkResult(withRecords(one.items, form.records ?? form.stateInfo?.records), form.stateInfo ?? {});
  lay(one, form);
  one.isOk = one.items.every((item) => item.isOk);
  // Comes after lay, which has just copied needRectification from the form. One failed item is
  // enough to make the whole bill fail.
  one.qcState = one.isOk ? 'qualified' : failed(one);
  one.commitTime = one.updateTime;
}

/** A measurement that was made without a network comes as a whole. */
function createSubmitted(context: Context) {
  const { records = [], stateInfo = {} } = context.body<Form>('stateInfo');
  // Checked before the bill is created, so that incomplete data does not leave a draft behind.
  checkResult(records, stateInfo);
  const answer = create(context);
  submit(context, bill(context, answer.id));
  return answer;
}

function addProgress(
  context: Context,
  one: MeasurementBill,
  more: Pick<Progress, 'id' | 'billType'> & Partial<Progress>,
) {
  const { id: handlerId, name, title } = whoAsks(context);
  const now = Date.now();
  // The given fields come last and replace the defaults, so a rectification stays without a
  // judgement while a review brings its own.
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

/** The bill that the person who asks has to rectify. */
function ownTask(context: Context, id: Id) {
  context.mustHold('Measurement_Rectification', 'ModifyGrant');
  const one = bill(context, id);
  // Either the responsible person or one of those assigned may act.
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
  // Hands the bill back to its creator, the only one whom toReview lets through.
  one.qcState = 'unreviewed';
}

function assign(context: Context) {
  const form = context.body<Pick<MeasurementBill, 'assignmentUsers'> & { inspectionId: Id }>(
    'inspectionId',
    'assignmentUsers',
  );
  const one = ownTask(context, form.inspectionId);
  // Replaces the earlier assignment instead of adding to it. The state stays unrectified, so the
  // task can still be assigned again or rectified.
  one.assignmentUsers = form.assignmentUsers;
  one.updateTime = Date.now();
}

/** The bill that waits for whoever measured it first. */
function toReview(context: Context, id: unknown) {
  context.mustHold('Measurement_Review', 'ModifySelf');
  const one = bill(context, String(id));
  if (!isMine(context, one)) throw new Refusal(403, '只有创建人可以复查单据');
  if (one.qcState !== 'unreviewed') throw movedOn();
  return one;
}

const ownReview = (context: Context) => {
  // The path carries the id of the review, not of the bill, so the bill is found through the
  // review it holds. toReview then checks right, creator and state.
  const one = ofProject(context).find(({ review }) => String(review?.id) === context.param('id'));
  if (!one?.review) throw new Refusal(404, '复查单不存在或已删除');
  toReview(context, one.id);
  return { one, review: one.review };
};

/** The body must say that there is none: an empty record would count as a review. */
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
  // A bill holds one open review at a time; a new one takes the place of the last.
  one.review = review;
  return { id: review.id };
}

function keepReview(context: Context) {
  const { review } = ownReview(context);
  // Only items that the review already has are updated; others in the request are ignored.
  review.items = withRecords(review.items, context.body<Form>('records').records);
}

function createSubmittedReview(context: Context) {
  const answer = createReview(context);
  const one = bill(context, context.body<Form>('baseInfo').baseInfo?.inspectionId as Id);
  // createReview has just set the review on this same bill, and the test makes that known to the
  // type checker.
  if (one.review) finishReview(context, one, one.review);
  return answer;
}

function submitReview(context: Context) {
  const { one, review } = ownReview(context);
  finishReview(context, one, review);
}

function finishReview(context: Context, one: MeasurementBill, review: Review) {
  const { stateInfo = {}, records } = context.body<Form>('stateInfo');
  const items = withRecords(review.items, records);
  // The empty object limits the check to the judgements of the items.
  checkResult(items, {});
  const isOk = items.every((item) => item.isOk);
  const { needRectification, lastRectificationDate, description } = stateInfo;
  // The step takes over the id of the review and the merged items, from which the lists later
  // derive the current results.
  addProgress(context, one, {
    id: review.id,
    billType: '复查',
    isOk,
    items,
    description: String(description ?? ''),
    lastRectificationDate: needRectification ? Number(lastRectificationDate) : null,
  });
  one.isOk = isOk;
  // Must be set before the state, since failed reads it: a failed review with rectification starts
  // another round as unrectified, and without it ends as unqualified.
  one.needRectification = Boolean(needRectification);
  if (needRectification) one.lastRectificationDate = lastRectificationDate;
  one.qcState = isOk ? 'qualified' : failed(one);
  // Closes the review, so its id is no longer found and the next round begins with a new one.
  one.review = undefined;
}

function removeReview(context: Context) {
  ownReview(context).one.review = undefined;
}

function setQualified(context: Context) {
  context.mustHold('Measurement_Qualify', 'ModifyAll');
  const { id, name } = whoAsks(context);
  const now = Date.now();
  const by = { manualSetUserId: id, manualSetUserName: name, manualSetTime: now, updateTime: now };
  // Works from any state and leaves the measured items as they are; isManualSet records that the
  // result was set by hand.
  Object.assign(bill(context), { qcState: 'qualified', isOk: true, isManualSet: true, ...by });
}

function remove(context: Context) {
  const one = bill(context);
  // DeleteSelf is offered only for the user's own draft. Once submitted, a bill needs DeleteAll
  // even from its creator.
  const isOwnDraft = one.qcState === 'staged' && isMine(context, one);
  context.mustHold(check, 'DeleteAll', ...(isOwnDraft ? ['DeleteSelf'] : []));
  removeAll(context.state.of(measurementBills), String(one.id));
}

/** The builder's own departments stand on the builder's side. */
const ownParticipant = (context: Context) => [
  participants[ownUnitType(context) as keyof typeof participants] ?? participants.JSDW,
];

const dictionary = '/measurement/measurementDict';
const root = '/measurement/:projectId';
const inventory = `${root}/measurementInventory`;
const inspection = `${root}/measurementInspection`;
const reviews = `${root}/measurementReviews`;

export const routes = [
  get('/pmbasic/elementType/:projectId', () => elementTypeList),
  get(`${dictionary}/partials`, () => partials),
  get(`${dictionary}/items`, () => measureTree),
  get(`${dictionary}/items/:id`, (context) => {
    // The catalogue lookup can come back empty, which is answered with 404 here, whereas
    // withStandard tolerates it.
    const item = measureItem(context.param('id'));
    if (!item) throw new Refusal(404, '实测细项不存在');
    return item;
  }),
  get(`${root}/measurementDict/deptTypes`, () => Object.values(participants)),
  get(`${root}/measurementDict/currentDeptType`, ownParticipant),
  get(`${inventory}/all`, list),
  get(`${inventory}/history`, history),
  get(`${inventory}/fuzzyMatchResults`, search),
  get(`${inventory}/all/qcState/summary`, countStates),
  get(`${inventory}/:id/detail`, detail),
  post(inspection, create),
  put(`${inspection}/:id`, keep),
  post(`${inspection}/commit`, createSubmitted),
  put(`${inspection}/:id/commit`, (context) => submit(context)),
  put(`${inspection}/:id/qualified`, setQualified),
  del(`${inspection}/:id`, remove),
  post(`${root}/measurementRectification/commit`, rectify),
  post(`${root}/measurementRectification/assignment`, assign),
  get(`${reviews}/staged`, staged),
  post(reviews, createReview),
  post(`${reviews}/commit`, createSubmittedReview),
  put(`${reviews}/:id`, keepReview),
  put(`${reviews}/:id/commit`, submitReview),
  del(`${reviews}/:id`, removeReview),
];
