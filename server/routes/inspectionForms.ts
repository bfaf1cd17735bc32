/*
 * Keeps inspection forms whose procedures are checked one after another, and derives their
 * progress from the records whenever it is needed. The form type defines the procedures and their
 * items; the form itself only stores records of ticked items. Records sent one at a time must fit
 * the procedure that is due, whereas offline batches may also overlap with earlier checks. Both
 * ways build a changed copy of the form first and write it to the state only after validation.
 */
import type { Context } from '../context';
import { inspectionFormTarget } from '../data/features/inspectionForms';
import { type CheckRecord, formTypes, type InspectionForm, inspectionForms } from '../data/inspectionForms';
import { find, need, removeAll, save } from '../recordLists';
import { Refusal } from '../refusal';
import { del, get, post, put } from '../router';

const ofProject = (context: Context) => context.ofProject(inspectionForms);

const needForm = (context: Context) => need(ofProject(context), context.param('id'));

/**
 * Searches all records, not just those of one procedure, so item ids must be unique within a form
 * type.
 */
const isTicked = ({ records }: InspectionForm, itemId: number) =>
  records.some((record) => record.checkedProcedureItems.some((item) => item.itemId === itemId));

/** The procedures of a form with their records. A procedure is finished when all its items are checked. */
const procedures = (form: InspectionForm) =>
  need(formTypes, form.typeId).procedures.map(({ id, name, orderNum, procedureItems }) => {
    const records = form.records.filter((record) => record.procedureId === id);
    // Items may be spread over several records: with items 1 and 2, a record for 1 gives 'doing'
    // and another for 2 gives 'done'. The completion date is then the latest checkDate, not the
    // date of the record added last.
    const isDone = procedureItems.every((item) => isTicked(form, item.id));
    return {
      procedureId: id,
      procedureName: name,
      orderNum,
      state: isDone ? 'done' : records.length ? 'doing' : 'todo',
      completionDate: isDone ? Math.max(...records.map((record) => record.checkDate)) : null,
      records,
      procedureItems,
    };
  });

/**
 * Finds the first unfinished procedure in the order of the form type, or undefined once all are
 * finished. Because withRecord accepts records for this procedure only, it enforces the sequence.
 */
const due = (form: InspectionForm) => procedures(form).find((one) => one.state !== 'done');

const lastCompletion = (form: InspectionForm) =>
  procedures(form).reduce<number | null>(
    (last, one) => (one.completionDate ? Math.max(last ?? 0, one.completionDate) : last),
    null,
  );

/**
 * With one of two procedures finished, a form is 'doing' and its completionDate is null, although
 * lastCompletion already gives a date.
 */
const summary = (form: InspectionForm) => {
  const next = due(form);
  const { records, projectId, ...rest } = form;
  return {
    ...rest,
    state: !next ? 'done' : records.length ? 'doing' : 'todo',
    completionDate: next ? null : lastCompletion(form),
    nextCheckingProcedureId: next?.procedureId ?? null,
    nextCheckingProcedureName: next?.procedureName ?? null,
  };
};

const list = (context: Context) => {
  context.mustHold(inspectionFormTarget, 'BrowseAll');
  return ofProject(context)
    .filter(
      (one) => String(one.segmentId) === context.query('segmentId') && String(one.typeId) === context.query('typeId'),
    )
    .map(summary);
};

const detail = (context: Context) => {
  const form = needForm(context);
  return {
    ...summary(form),
    procedures: procedures(form).map(({ procedureItems, ...procedure }) => procedure),
  };
};

/**
 * The lastCompletionDate sent here is the same value that withRecord uses as the lower limit for
 * the day of the next record.
 */
const current = (context: Context) => {
  const form = needForm(context);
  const procedure = due(form);
  if (!procedure) throw new Refusal(404, '该单据已完成所有工序检查');
  const { procedureId, procedureName, orderNum, procedureItems, records } = procedure;
  return {
    inspectionId: form.id,
    procedureId,
    procedureName,
    orderNum,
    currentIndex: orderNum,
    procedureItems: procedureItems.map(({ id, name }) => ({
      itemId: id,
      itemName: name,
      isChecked: isTicked(form, id),
      procedureId,
    })),
    lastRecordId: records.at(-1)?.id ?? null,
    lastCompletionDate: lastCompletion(form),
    completionDate: null,
  };
};

type Place = Pick<InspectionForm, 'building' | 'position'>;

/** Users may change their own forms with a weaker right. */
const mustChange = (context: Context, form: InspectionForm | undefined, action: 'Modify' | 'Delete') => {
  // A form that does not exist yet counts as the user's own, so creating one needs no stronger
  // right than editing an own form.
  const isOwn = !form || String(form.creatorId) === context.member.id;
  context.mustHold(inspectionFormTarget, `${action}All`, ...(isOwn ? [`${action}Self`] : []));
};

/** A form without any records. */
const newForm = (
  context: Context,
  id: number,
  { typeId, ...place }: Pick<InspectionForm, 'typeId' | 'segmentId' | 'segmentName' | 'building' | 'position'>,
): InspectionForm => ({
  ...place,
  id,
  projectId: context.param('projectId'),
  typeId: need(formTypes, typeId).id,
  creatorId: Number(context.member.id),
  updateTime: Date.now(),
  records: [],
});

function create(context: Context) {
  mustChange(context, undefined, 'Modify');
  const { typeId, segmentId, segmentName, building, position } = context.body<InspectionForm>(
    'typeId',
    'segmentId',
    'building',
    'position',
  );
  const form = newForm(context, context.newId(), { typeId, segmentId, segmentName, building, position });
  save(context.state.of(inspectionForms), form);
  return { id: form.id };
}

function edit(context: Context) {
  const form = needForm(context);
  mustChange(context, form, 'Modify');
  const { building, position } = context.body<Place>('building', 'position');
  Object.assign(form, { building, position, updateTime: Date.now() });
  return {};
}

function remove(context: Context) {
  const form = needForm(context);
  mustChange(context, form, 'Delete');
  removeAll(context.state.of(inspectionForms), String(form.id));
  return {};
}

/**
 * Gives midnight in the server's time zone, so that dates are compared by day and not by time.
 */
const dayOf = (time: number) => new Date(time).setHours(0, 0, 0, 0);

type SentRecord = Omit<CheckRecord, 'id'>;

/** Adds a record to the form, or throws if it is invalid. */
function withRecord(form: InspectionForm, id: number, sent: SentRecord): InspectionForm {
  const procedure = due(form);
  // Also refuses when all procedures are finished, since procedure is then undefined.
  if (procedure?.procedureId !== sent.procedureId) throw new Refusal(403, '该工序已完成检查，请刷新后重试');
  const offered = procedure.procedureItems.filter((item) => !isTicked(form, item.id));
  const ticked = offered.filter((item) => sent.checkedProcedureItems?.some((one) => one.itemId === item.id));
  // Equal counts mean that each sent item was still open. If item 1 is already ticked and 1 and 2
  // are sent, only 2 remains in ticked, and one differs from two. A missing list leaves ticked
  // empty, so the second half, which would fail on it, is not evaluated.
  if (!ticked.length || ticked.length !== sent.checkedProcedureItems.length)
    throw new Refusal(403, '检查内容已更新，请刷新后重试');
  if (!sent.checkUsers?.length) throw new Refusal(400, '缺少必填字段：checkUsers');
  // A later time today passes, as only the start of its day is compared with now.
  if (dayOf(sent.checkDate) > Date.now()) throw new Refusal(400, '检查日期不能晚于今天');
  const last = lastCompletion(form);
  if (last && dayOf(sent.checkDate) < dayOf(last)) throw new Refusal(403, '检查日期不能早于上一工序的关闭日期');
  // Built member by member, with item names from the form type, so additional members or altered
  // names in the request are not stored.
  const record = {
    id,
    procedureId: sent.procedureId,
    checkDate: sent.checkDate,
    description: sent.description,
    checkUsers: sent.checkUsers,
    checkedProcedureItems: ticked.map((item) => ({ itemId: item.id, itemName: item.name })),
    files: sent.files ?? [],
  };
  return { ...form, records: [...form.records, record] };
}

/**
 * The same for a record that was made offline. Items that a colleague has checked in the meantime are accepted as
 * checked twice.
 */
function withLateRecord(form: InspectionForm, id: number, sent: SentRecord): InspectionForm {
  const procedure = need(need(formTypes, form.typeId).procedures, sent.procedureId);
  const known = procedure.procedureItems.filter((item) => isTicked(form, item.id));
  // One shared item is enough to treat the record as overlapping. If a colleague ticked item 1 and
  // this record has 1 and 2, it is appended as sent and also ticks 2, whereas withRecord would
  // refuse it.
  const isNews = !sent.checkedProcedureItems.some((one) => known.some((item) => item.id === one.itemId));
  if (isNews) return withRecord(form, id, sent);
  return { ...form, records: [...form.records, { ...sent, id, files: sent.files ?? [] }] };
}

function addRecord(context: Context) {
  const stored = needForm(context);
  mustChange(context, stored, 'Modify');
  const sent = context.body<SentRecord>('procedureId', 'description', 'checkDate');
  // A corrected record replaces its first version, so validate it without that one.
  const id = context.newId();
  const others = stored.records.filter((record) => record.id !== id);
  const { records } = withRecord({ ...stored, records: others }, id, sent);
  Object.assign(stored, { records, updateTime: Date.now() });
  return { inspectionFormIsClosed: due(stored) ? 0 : 1 };
}

/**
 * Saves a form with all records that were made offline, possibly as a new form. If one record is invalid, nothing is
 * saved.
 */
function addBatch(context: Context) {
  const sent = context.body<Omit<InspectionForm, 'id' | 'records'> & { id: number | null; records?: SentRecord[] }>(
    'building',
    'position',
  );
  const all = context.state.of(inspectionForms);
  // A null id asks for a new form, while a given id must belong to a form of this project.
  const formId = sent.id ?? context.newId();
  // A new form may be sent again because its reply was lost, and others may have added records since.
  const known = sent.id === null ? find(ofProject(context), formId) : need(ofProject(context), formId);
  mustChange(context, known, 'Modify');
  const sentRecords = (sent.records ?? []).map((record) => ({ record, id: context.newId() }));
  const { building, position, typeId, segmentId, segmentName } = sent;
  // Leaves out the form itself, so that saving it again at the same place is not taken for a
  // duplicate.
  const isSamePlace = (one: InspectionForm) =>
    one.id !== formId && one.typeId === typeId && one.segmentId === segmentId && one.building === building;
  if (ofProject(context).some((one) => isSamePlace(one) && one.position === position))
    throw new Refusal(500, '同一标段的同一单体和部位的表单已存在！');
  const place = { typeId, segmentId, segmentName, building, position };
  const begun = known ?? newForm(context, formId, place);
  const others = begun.records.filter(({ id }) => !sentRecords.some((one) => one.id === id));
  // Each record is checked against the form including the records before it. A batch can therefore
  // finish one procedure and go on with the next, provided that its records are in this order.
  const checked = sentRecords.reduce((form, { record, id }) => withLateRecord(form, id, record), {
    ...begun,
    records: others,
  });
  // A known form keeps its type, segment and creator; only building, position, records and update
  // time change.
  save(all, { ...checked, building, position, updateTime: Date.now() });
  return { id: formId };
}

const forms = '/statistic/:projectId/inspectionForms';

export const routes = [
  get('/statistic/inspection/types', () => formTypes.map(({ procedures: _, ...shown }) => shown)),
  get(
    '/statistic/inspection/types/:typeId/procedures',
    (context) => need(formTypes, context.param('typeId')).procedures,
  ),
  get(forms, list),
  post(forms, create),
  post(`${forms}/inBatch`, addBatch),
  post(`${forms}/:id/records/inBatch`, addBatch),
  get(`${forms}/:id`, detail),
  put(`${forms}/:id`, edit),
  del(`${forms}/:id`, remove),
  get(`${forms}/:id/currentProcedure`, current),
  post(`${forms}/:id/records`, addRecord),
];
