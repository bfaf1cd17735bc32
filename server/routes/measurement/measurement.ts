/*
 * Serves the measurements of a project: the dictionaries for the form, the lists, and a
 * measurement's way from draft to result. A draft is stored by `create`, changed by `keep` and
 * turned into a passed or failed measurement by `submit`; these three write the client's form
 * through `lay`, which accepts partial forms. The lists read through `visible` and answer through
 * `page`, so someone else's draft does not show up in them. Later steps sit in `progress`, which
 * starts empty here and is laid over the first readings for the lists.
 */
import {
  bill,
  check,
  checkResult,
  type Form,
  failedState,
  isAssigned,
  isMine,
  ofProject,
  withRecords,
} from '../../bills/measurement';
import { movedOn, whoAsks } from '../../bills/service';
import { ownUnitType } from '../../bills/units';
import { billCode } from '../../bills/write';
import type { Context } from '../../context';
import { elementTypeList, measureItem, measureTree, partials, participants } from '../../data/measurement/measureItems';
import {
  type ItemRecord,
  type MeasurementBill,
  type MeasurementState,
  measurementBills,
} from '../../data/measurement/measurementBills';
import { find, holdsWords, removeAll, toPage } from '../../recordLists';
import { Refusal } from '../../refusal';
import { del, get, post, put } from '../../router';

/** Only the creator sees a measurement until it is submitted. */
const visible = (context: Context) =>
  ofProject(context)
    .filter((one) => one.qcState !== 'staged' || isMine(context, one))
    .sort((a, b) => b.updateTime - a.updateTime);

/** The first measurement is kept unchanged. Lists show the latest results. */
const summaryOf = (context: Context, one: MeasurementBill) => {
  const { progress, review: _review, items: measured, ...rest } = one;
  // Later steps are laid over earlier ones, so the order of `progress` decides which result a list
  // shows. A step may have no items.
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
 * Without an offset the text is read in the server's time zone. An empty day gives undefined and
 * an unreadable one NaN; `list` treats both as no limit.
 */
const midnight = (day: string) => (day ? new Date(`${day}T00:00:00`).getTime() : undefined);

function list(context: Context) {
  // Empty values are dropped, so `?qcState=` means every state, just like leaving it out.
  const states = context.request.query.getAll('qcState').filter(Boolean);
  const [from, until] = [context.query('startDate'), context.query('endDate')].map(midnight);
  return page(
    context,
    visible(context).filter(
      ({ qcState, updateTime }) =>
        (!states.length || states.includes(qcState)) &&
        (!from || updateTime >= from) &&
        // `until` is the day after the range.
        (!until || updateTime < until),
    ),
  );
}

/** All measurements in the same place. */
function history(context: Context) {
  const { buildingId, roomId, floorId } = bill(context, context.query('id'));
  // Floor and room must match too: a measurement whose `roomId` is undefined matches only others
  // without one, not every room on the floor.
  const isSamePlace = (one: MeasurementBill) =>
    one.buildingId === buildingId && one.floorId === floorId && one.roomId === roomId;
  // This drops the member's own drafts too, which `visible` would let through.
  return page(
    context,
    visible(context).filter((one) => one.qcState !== 'staged' && isSamePlace(one)),
  );
}

function search(context: Context) {
  // Building and floor form one text, such as `A1-3F`. A missing name leaves its side empty, as in
  // `A1-`.
  const textsOf = ({ buildingName, floorName, elementName }: MeasurementBill) => [
    [buildingName, floorName].join('-'),
    elementName,
  ];
  return page(
    context,
    visible(context).filter((one) => holdsWords(textsOf(one), context.query('keywords'))),
  );
}

/**
 * Gives an entry for each listed state in this order, also when its count is 0. Counting goes
 * through `visible`, so the numbers agree with what the member can list.
 */
const countStates = (context: Context) =>
  (['staged', 'unrectified', 'unreviewed', 'unqualified', 'qualified'] satisfies MeasurementState[]).map((qcState) => ({
    qcState,
    count: visible(context).filter((one) => one.qcState === qcState).length,
  }));

/** Adds the parts of the item's standard that the client needs for the layout. */
const withStandard = (record: ItemRecord) => {
  const item = measureItem(record.itemId);
  // A record whose item is not in the dictionary is returned as it is, so an old measurement can
  // still be opened.
  return item
    ? { ...record, standard: item.standard, checkPointCount: item.checkPointCount, groupNum: item.groupNum }
    : record;
};

function detail(context: Context) {
  context.mustHold(check, 'BrowseAll');
  const { progress, review: _review, items, ...rest } = bill(context);
  // Unlike in the lists, the items here are the first readings; the client gets the later ones
  // step by step in `progressInfos`.
  const inspectionInfo = {
    ...rest,
    isRectificationAssignment: isAssigned(context, bill(context)),
    items: items.map(withStandard),
  };
  const progressInfos = progress.map((one) => (one.items ? { ...one, items: one.items.map(withStandard) } : one));
  return { inspectionInfo, progressInfos };
}

/**
 * Writes a form onto a measurement. Parts missing from the form leave the stored values alone. The
 * order matters: `baseInfo` settles which items exist before the readings are merged into them.
 */
function lay(one: MeasurementBill, { baseInfo, stateInfo, records }: Form) {
  if (baseInfo) {
    const { items, ...place } = baseInfo;
    Object.assign(one, place);
    if (items) {
      // Ids are compared as text, because one side may hold the number 7 and the other '7'.
      const known = (item: ItemRecord) => one.items.find((other) => String(other.itemId) === String(item.itemId));
      // The form's list decides which items remain and in what order. With 7 and 8 stored and 8
      // and 9 sent, 7 is dropped, 8 keeps its stored readings and 9 starts without a result.
      one.items = items.map((item) => known(item) ?? { ...item, isOk: null });
    }
  }
  // `inspectionId` is taken out so that it is not stored as a field of the measurement. Readings
  // may come at the top level or inside `stateInfo`; the top level wins.
  const { records: ofState, inspectionId: _id, ...state } = stateInfo ?? {};
  Object.assign(one, state);
  one.items = withRecords(one.items, records ?? ofState);
  // The lists sort and filter by this time, so saving moves a measurement to the top.
  one.updateTime = Date.now();
}

/**
 * Field of `baseInfo`, and its name in the message to the user. The message follows this order.
 */
const requiredFields: [string, string][] = [
  ['checkTypeCode', '检查类型'],
  ['deptTypes', '实测参与方'],
  ['buildingId', '实测区域'],
  ['items', '实测细项'],
];

function create(context: Context) {
  context.mustHold(check, 'ModifySelf');
  const form = context.body<Form>('baseInfo');
  // An empty array is truthy, so it needs its own test.
  const isEmpty = (value: unknown) => !value || (Array.isArray(value) && !value.length);
  const missing = requiredFields.filter(([field]) => isEmpty(form.baseInfo?.[field])).map(([, name]) => name);
  // All gaps are reported at once: without area and items the message ends in `实测区域、实测细项!`.
  if (missing.length) throw new Refusal(400, `您还未选择${missing.join('、')}!`);

  const id = context.newId();
  // `newId` can return the id of a stored measurement, which is how a repeated form is recognised.
  // It then updates that draft instead of adding a second one.
  const known = find(context.state.of(measurementBills), id);
  if (known) {
    // The same form was sent again. Keep the readings that were added in the meantime.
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
  // The items start empty, so `lay` takes each one from the form as new. It runs before the push,
  // so a form that makes it throw stores nothing.
  lay(made, form);
  context.state.of(measurementBills).push(made);
  return { id, code: made.code };
}

/** A draft of the member. */
function ownDraft(context: Context) {
  context.mustHold(check, 'ModifySelf');
  const one = bill(context);
  if (!isMine(context, one)) throw new Refusal(403, '只有创建人可以修改单据');
  if (one.qcState !== 'staged') throw movedOn();
  return one;
}

/**
 * Does not look at `requiredFields`, so a draft may be saved while parts are missing.
 */
const keep = (context: Context) => lay(ownDraft(context), context.body<Form>());

/**
 * `one` is looked up and checked as the member's own draft only if the caller leaves it out.
 * `createSubmitted` passes the measurement that `create` has just stored.
 */
function submit(context: Context, one = ownDraft(context)) {
  const form = context.body<Form>('stateInfo');
  // The form may also remove items, which then need no result.
  const changed = { ...one };
  // The form is laid on a copy, so if `checkResult` throws, the assignments in `lay` have not
  // reached the stored draft.
  lay(changed, form);
  checkResult(changed.items, form.stateInfo ?? {});
  Object.assign(one, changed);
  // Set after the form's fields, so the result computed from the items replaces any value sent by
  // the client. A single failed item fails the whole measurement.
  one.isOk = one.items.every((item) => item.isOk);
  one.qcState = one.isOk ? 'qualified' : failedState(one);
  one.commitTime = one.updateTime;
}

/** Creates and submits a complete measurement that was made offline. */
function createSubmitted(context: Context) {
  const { records = [], stateInfo = {} } = context.body<Form>('stateInfo');
  // Checked before `create`, so that a refused result does not leave a draft behind.
  checkResult(records, stateInfo);
  const answer = create(context);
  // The id is passed along because this route has no `:id`. `submit` reads the same body again,
  // and the items it finds are already known to `lay`.
  submit(context, bill(context, answer.id));
  return answer;
}

/**
 * Overrides the result by hand and notes who did it and when. The items keep their own `isOk`, so
 * a measurement can be qualified while one of its items still shows as failed.
 */
function setQualified(context: Context) {
  context.mustHold('Measurement_Qualify', 'ModifyAll');
  const { id, name } = whoAsks(context);
  const now = Date.now();
  const by = { manualSetUserId: id, manualSetUserName: name, manualSetTime: now, updateTime: now };
  Object.assign(bill(context), { qcState: 'qualified', isOk: true, isManualSet: true, ...by });
}

function remove(context: Context) {
  const one = bill(context);
  // `DeleteSelf` counts only for the member's own draft. Once submitted, even the creator needs
  // `DeleteAll`.
  const isOwnDraft = one.qcState === 'staged' && isMine(context, one);
  context.mustHold(check, 'DeleteAll', ...(isOwnDraft ? ['DeleteSelf'] : []));
  removeAll(context.state.of(measurementBills), String(one.id));
}

/** The owner's internal departments count as the owner. */
const ownParticipant = (context: Context) => [
  participants[ownUnitType(context) as keyof typeof participants] ?? participants.JSDW,
];

const dictionary = '/measurement/measurementDict';
const root = '/measurement/:projectId';
const inventory = `${root}/measurementInventory`;
const inspection = `${root}/measurementInspection`;

/**
 * `submit` is wrapped so that nothing but the context can reach its second parameter, whose
 * default does the draft checks.
 */
export const routes = [
  get('/pmbasic/elementType/:projectId', () => elementTypeList),
  get(`${dictionary}/partials`, () => partials),
  get(`${dictionary}/items`, () => measureTree),
  get(`${dictionary}/items/:id`, (context) => {
    const item = measureItem(context.param('id'));
    // A direct request for an unknown item is an error, whereas `withStandard` just leaves the
    // record without a standard.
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
];
