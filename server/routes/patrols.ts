/*
 * Serves four types of inspection bills through the shared bill functions. One `service` object
 * describes the types, their permission targets and the required form fields, and the handlers
 * pass it on so that those functions work on the patrol bills. A list request is converted to the
 * common query format, filtered and paged, and its bills are then shown from the current member's
 * point of view. Follow-up steps first compare the id in the form with the id in the address.
 */
import { assign, rectify, review } from '../bills/followUp';
import { type Bill, isDelayed, rectifies, reviews, shownBill } from '../bills/record';
import { readBill } from '../bills/routes';
import { selectBills } from '../bills/select';
import { type BillService, billsOfProject, needBill, targetsOf } from '../bills/service';
import { usualPeople } from '../bills/usualPeople';
import { writeBill } from '../bills/write';
import type { Context } from '../context';
import { environmentHazardItems } from '../data/bills/environmentHazards';
import { patrols } from '../data/patrols';
import { need, removeAll, toPage } from '../recordLists';
import { Refusal } from '../refusal';
import { del, get, post } from '../router';

/**
 * The bill code and the word in the permission targets differ, so both are passed: `Quality` gives
 * `Tellan_Project_Inspection_Quality_Check` for the code `qualityInspections`.
 */
const kind = (code: string, word: string) => ({
  code,
  check: `Tellan_Project_Inspection_${word}_Check`,
  rectify: `Tellan_Project_Inspection_${word}_Rectification`,
  review: `Tellan_Project_Inspection_${word}_Review`,
});

/**
 * Required fields that depend on the type, each with the message for a missing value.
 */
const ownFields: Record<string, [field: string, message: string][]> = {
  qualityInspections: [
    ['buildingId', '您还未选择部位！'],
    ['qualityCheckpointName', '您还未选择检查项！'],
  ],
  safetyInspections: [
    ['addressCode', '您还未选择区域！'],
    ['lurkingPerilTypeCode', '您还未选择隐患类型！'],
  ],
  environmentInspections: [
    ['addressCode', '您还未选择区域！'],
    ['specificLocation', '您还未填写具体位置！'],
    ['lurkingPerilTypeCode', '您还未选择隐患类型！'],
  ],
  othersInspections: [['otherCheckItemCode', '您还未选择检查项！']],
};

/**
 * The keys of `types` repeat the codes passed to `kind` and must match the keys of `ownFields`. A
 * type added here also appears in the answer of `usualPeopleByKind`.
 */
const service: BillService = {
  key: 'patrol',
  types: {
    qualityInspections: kind('qualityInspections', 'Quality'),
    safetyInspections: kind('safetyInspections', 'Safety'),
    environmentInspections: kind('environmentInspections', 'Environment'),
    othersInspections: kind('othersInspections', 'Others'),
  },
  rectifyRight: 'ModifySelf',
  checkpoint: { id: 'checkpointId', name: 'checkpointName', of: () => [] },
  prefix: 'GSXJ',
  // The type's own fields stand between the segment and the description. `environmentInspections`
  // has three of them and so requires six fields, while an unknown or missing type requires just
  // the three common ones.
  required: ({ inspectionType = '' }) => [
    ['segmentId', '您还未选择标段！'],
    ...(ownFields[inspectionType] ?? []),
    ['description', '您还未填写问题描述！'],
    ['responsibleUserId', '您还未选择责任人！'],
  ],
  bills: patrols,
};

export { service as patrolService };

/**
 * The query in the format of the other services. Lists are one text here, and "MINE" includes all bills that concern
 * the user.
 */
function wantedOf({ query }: Context['request']) {
  // Values are appended, not set, so that one name can hold several: `sources=MINE` ends up as
  // MINE, CC and REVIEWER.
  const wanted = new URLSearchParams();
  for (const [name, text] of query) for (const value of text.split(',')) wanted.append(name, value);
  if (wanted.getAll('sources').includes('MINE')) {
    wanted.append('sources', 'CC');
    wanted.append('sources', 'REVIEWER');
  }
  return wanted;
}

function list(context: Context) {
  const { id } = context.member;
  const wanted = wantedOf(context.request);
  // A parameter that is absent lets every bill pass. Values are compared as text, so the boolean
  // `true` matches `delay=true`.
  const isWanted = (name: string, value: unknown) => !wanted.has(name) || wanted.getAll(name).includes(String(value));
  const found = selectBills(billsOfProject(context, service), wanted, id, service.checkpoint).filter(
    (bill) => isWanted('delay', isDelayed(bill)) && isWanted('taskItemId', bill.taskItemId),
  );
  // Paging comes before `shownBill`, so just the bills of the requested page are converted.
  const page = toPage(context, found, 10);
  return { ...page, content: page.content.map((bill) => shownBill(bill, id)) };
}

/** The bills that wait for the user. The project is in the query. */
function todoList(context: Context) {
  // The address of this route has no project, so it is put into the parameters before the member
  // check and the search for the project's bills.
  context.params.projectId = context.query('deptId');
  context.checkMember();
  const { id } = context.member;
  // The creator reviews only bills without named reviewers.
  const waitsForReview = (bill: Bill) =>
    bill.qcState === 'unreviewed' && reviews({ ...bill, multiReview: bill.reviewers.length > 0 }, id);
  // An unrectified bill waits for whoever may rectify it. Other states go to `waitsForReview`,
  // which accepts just `unreviewed`, so drafts drop out. The changed `multiReview` is set on a
  // copy and does not reach the stored bill.
  const waits = (bill: Bill) => (bill.qcState === 'unrectified' ? rectifies(bill, id) : waitsForReview(bill));
  return billsOfProject(context, service)
    .filter(waits)
    .map((bill) => shownBill(bill, id));
}

function detail(context: Context) {
  const bill = readBill(context, service);
  return {
    inspectionInfo: shownBill(bill, context.member.id),
    progressInfos: bill.steps.map((step) => ({ ...step, createTime: step.commitTime })),
  };
}

/** Saves a form. With an id it replaces the draft, and without submitting it stays a draft. */
function write(context: Context) {
  const { id, qcState } = context.body<Partial<Bill>>();
  // The address for writing has no id, so the id from the form is put into the parameters before
  // `writeBill` runs.
  if (id !== undefined) context.params.id = String(id);
  // A missing `qcState` counts as submitting, because just `staged` keeps the bill a draft.
  const written = writeBill(context, service, context.param('inspectionType'), qcState !== 'staged');
  const taskItemId = context.query('taskItemId');
  // The link to the task item is set after writing, since the id used to look up the bill comes
  // from `writeBill`.
  if (taskItemId) needBill(context, service, written.id).taskItemId = taskItemId;
  return written;
}

function remove(context: Context) {
  const bill = needBill(context, service, context.param('id'));
  const isOwn = String(bill.creatorId) === context.member.id;
  // The creator may also rely on `DeleteSelf`, while others are checked for `DeleteAll` alone. The
  // check must stay ahead of the removal.
  context.mustHold(targetsOf(service, bill.inspectionType).check, 'DeleteAll', ...(isOwn ? ['DeleteSelf'] : []));
  removeAll(context.state.of(patrols), String(bill.id));
  return {};
}

/** Checks that the form belongs to the bill in the address. */
const followUp = (step: (context: Context) => void) => (context: Context) => {
  const { inspectionId } = context.body<{ inspectionId: unknown }>('inspectionId');
  // Both ids are compared as text, so 12 in the form matches "12" in the address. A mismatch is
  // refused before the step can change the bill.
  if (String(inspectionId) !== context.param('id')) throw new Refusal(400, '单据与地址不一致');
  step(context);
  return {};
};

/** The default people are the same for all types of patrols. */
const usualPeopleByKind = (context: Context) => {
  const list = usualPeople(context);
  // The list is fetched once and repeated for each type. `value` is JSON text, not an array, so
  // the receiver has to parse it.
  return { value: JSON.stringify(Object.keys(service.types).map((inspectionType) => ({ inspectionType, list }))) };
};

const root = '/statistic/:projectId/projectInspections';
const bill = `${root}/:inspectionType/:id`;

/**
 * The two assignment routes share `assign` and differ in the step they name. Like the other
 * follow-ups they need an `inspectionId` in the form.
 */
export const routes = [
  get(root, list),
  get('/statistic/projectInspections/todo/list', todoList),
  get(bill, detail),
  post(`${root}/:inspectionType`, write),
  del(bill, remove),
  post(
    `${bill}/rectification`,
    followUp((context) => rectify(context, service)),
  ),
  post(
    `${bill}/review`,
    followUp((context) => review(context, service)),
  ),
  post(
    `${bill}/rectification/assignment`,
    followUp((context) => assign(context, service, 'rectify')),
  ),
  post(
    `${bill}/review/assignment`,
    followUp((context) => assign(context, service, 'review')),
  ),
  get('/statistic/:projectId/InspectionAssociations/projectInspection', usualPeopleByKind),
  get('/safety/environmentLurkingPerilItems', () => environmentHazardItems),
  get('/safety/environmentLurkingPerilItems/:id', (context) => need(environmentHazardItems, context.param('id'))),
];
