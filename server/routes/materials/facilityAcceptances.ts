/*
 * Leads a facility acceptance from application through the supervisor's and the owners' verdicts
 * to optional tests, ending as accepted, tested or exit. The qcState of the record says where it
 * stands, and turnOf derives from it who has to act. Each step after the application goes through
 * mustTake, which compares the user with that answer, then stores what was sent and sets the next
 * state. The list, the counts and canConfirm rest on the same turnOf, so what a user sees as his
 * task is what he may do.
 */
import type { Context } from '../../context';
import { segments } from '../../data/buildings';
import { dictionaries } from '../../data/dictionaries';
import {
  type Application,
  type FacilityAcceptance,
  facilityAcceptances,
  type Stage,
  type Verdict,
} from '../../data/materials/facilityAcceptances';
import { find, need, removeAll, save, toPage } from '../../recordLists';
import { Refusal } from '../../refusal';
import { del, get, post, put } from '../../router';

const target = 'Quality_Facility';

const ofProject = (context: Context) => context.ofProject(facilityAcceptances);
const record = (context: Context) => need(ofProject(context), context.param('id'));
/**
 * User ids are compared as numbers throughout, so the member's id is converted once here.
 */
const me = (context: Context) => Number(context.member.id);

const hasConfirmed = ({ ownerConfirmInfos }: FacilityAcceptance, userId: number) =>
  ownerConfirmInfos.some(({ creatorId }) => creatorId === userId);

/**
 * The owner's representative to show: the user, if still to confirm, or else the first one who has not confirmed yet.
 */
const ownerFor = (one: FacilityAcceptance, userId: number) => {
  // With owners 11, 12 and 13, of whom 11 has confirmed, user 13 gets 13 and an outsider gets 12.
  // Once all have confirmed it is 11 again, and without owners it is undefined.
  const owners = one.ownerUserIds.map(Number);
  const waiting = owners.filter((id) => !hasConfirmed(one, id));
  return waiting.includes(userId) ? userId : (waiting[0] ?? owners[0]);
};

/** The user who has to take the next step. */
function turnOf(one: FacilityAcceptance, userId: number): number | undefined {
  switch (one.qcState) {
    case 'unaccept':
      return Number(one.supervisorUserId);
    case 'unconfirm':
      // Whoever has confirmed has no turn any more, even while other owners are still awaited.
      return hasConfirmed(one, userId) ? undefined : ownerFor(one, userId);
    case 'untest':
    case 'testing':
    case 'unretest':
    case 'retesting':
      // Without a sendUserId this is NaN, which equals no user id, so nobody could take the step.
      return Number(one.supervisorConfirmInfo?.sendUserId);
    case 'unExitConfirm':
      return one.creatorId;
    default:
      return undefined;
  }
}

/**
 * Leaves out the stages and the confirmations, which only the detail shows. The approach date
 * becomes a timestamp, on which the list filters and sorts.
 */
const toEntry = (one: FacilityAcceptance, userId: number) => {
  const { stages, supervisorConfirmInfo, ownerConfirmInfos: _confirmed, ...info } = one;
  return {
    ...info,
    approachDate: new Date(info.approachDate).getTime(),
    ownerUserId: ownerFor(one, userId) ?? null,
    sendUserId: supervisorConfirmInfo?.sendUserId || null,
    canConfirm: one.qcState === 'unconfirm' && turnOf(one, userId) === userId,
  };
};

const sources: Record<string, (one: FacilityAcceptance, userId: number) => boolean> = {
  MINE: ({ creatorId }, userId) => creatorId === userId,
  TODO: (one, userId) => turnOf(one, userId) === userId,
  CC: ({ notificationUsers }, userId) => notificationUsers.some((person) => Number(person.userId) === userId),
};

/** Parses days such as "2026-1-5" in the server's time zone. */
const dayOf = (text: string): number => {
  // The Date constructor counts months from 0, hence the subtraction. A missing month or day
  // counts as 1, and an empty text gives NaN, on which the list relies.
  const [year = 0, month = 1, day = 1] = text.split('-').map(Number);
  return text ? new Date(year, month - 1, day).getTime() : Number.NaN;
};

function list(context: Context) {
  context.mustHold(target, 'BrowseAll');
  const { query } = context.request;
  // The end is exclusive: from 2026-1-5 until 2026-1-6 shows only what arrived on the 5th. A
  // missing bound is NaN, and comparisons with NaN are false, so the negated tests below let
  // everything pass; turning them into plain comparisons would empty the list.
  const [from, until] = ['startDate', 'endDate'].map((name) => dayOf(context.query(name)));
  // A parameter that is absent allows everything, while a repeated one allows each of its values.
  const among = (name: string, value: string) => !query.has(name) || query.getAll(name).includes(value);
  // The record is kept beside its entry because the source filters need the confirmations that the
  // entry lacks. Several sources must all apply, and an unknown one matches nothing.
  const shown = ofProject(context)
    .map((one) => ({ one, entry: toEntry(one, me(context)) }))
    .filter(
      ({ one, entry }) =>
        among('segments', String(one.segmentId)) &&
        among('qcState', one.qcState) &&
        query.getAll('source').every((source) => sources[source]?.(one, me(context))) &&
        !(entry.approachDate < Number(from)) &&
        !(entry.approachDate >= Number(until)),
    )
    .map(({ entry }) => entry)
    .sort((a, b) => b.approachDate - a.approachDate || b.createTime - a.createTime);
  return toPage(context, shown);
}

function summary(context: Context) {
  const count = (source: string) => ofProject(context).filter((one) => sources[source]?.(one, me(context))).length;
  return { mineCount: count('MINE'), todoCount: count('TODO') };
}

function detail(context: Context) {
  context.mustHold(target, 'BrowseAll');
  const one = record(context);
  // The single ownerConfirmInfo is the latest verdict. With no verdicts the array becomes
  // undefined, so it is missing from the JSON instead of empty.
  const { supervisorConfirmInfo, ownerConfirmInfos, stages } = one;
  return {
    acceptanceInfo: toEntry(one, me(context)),
    supervisorConfirmInfo,
    ownerConfirmInfo: ownerConfirmInfos.at(-1),
    ownerConfirmInfos: ownerConfirmInfos.length ? ownerConfirmInfos : undefined,
    ...stages,
  };
}

function apply(context: Context) {
  context.mustHold(target, 'ModifySelf');
  const body = context.body<Application>('segmentId', 'facilityId', 'acceptanceUserName', 'supervisorUserId');
  const { props } = need(context.state.of(dictionaries).MaterialsFacilityDict ?? [], body.facilityId);
  const { name, specification = '', modelNum = '' } = props as Record<string, string>;
  const id = context.newId();
  // The body is spread first so that the fields set here win over any of the same name in it.
  save(context.state.of(facilityAcceptances), {
    ...body,
    id,
    projectId: context.param('projectId'),
    name: body.typeName,
    facilityName: name ?? '',
    specification,
    modelNum,
    segmentName: find(context.state.of(segments), body.segmentId)?.name ?? '',
    qcState: 'unaccept',
    creatorId: me(context),
    createTime: Date.now(),
    updateTime: Date.now(),
    ownerConfirmInfos: [],
    stages: {},
  });
  return { id };
}

/** Returns the record if it is the user's turn. Throws if the step was already taken, so that it counts only once. */
function mustTake(context: Context, states: FacilityAcceptance['qcState'][], right = 'ModifyGrant') {
  context.mustHold(target, right);
  const one = record(context);
  // The state is tested before the turn. Otherwise a user who sends a step twice would be told
  // that he is not the handler, although it was his own first request that moved the record on.
  if (!states.includes(one.qcState)) throw new Refusal(403, '该单据的状态已变更，请刷新后重试');
  if (turnOf(one, me(context)) !== me(context)) throw new Refusal(403, '您不是当前处理人');
  return one;
}

const settled = (one: FacilityAcceptance) => (one.supervisorConfirmInfo?.needTest ? 'untest' : 'accepted');

const judge = (kind: 'supervisor' | 'owner') => (context: Context) => {
  const one = mustTake(context, [kind === 'supervisor' ? 'unaccept' : 'unconfirm']);
  const verdict: Verdict = { ...context.body<Verdict>('qualified'), creatorId: me(context) };
  // The verdict is stored before the next state is worked out, because hasConfirmed must already
  // count it. With owners 11 and 12, the supervisor's approval leads to unconfirm, that of 11
  // leaves it there, and that of 12 settles the record. Without owners the supervisor's approval
  // settles it at once. One negative verdict ends the round, whoever is still waiting.
  if (kind === 'supervisor') one.supervisorConfirmInfo = verdict;
  else one.ownerConfirmInfos.push(verdict);
  one.updateTime = Date.now();
  if (!verdict.qualified) one.qcState = verdict.qcState === 'unExitConfirm' ? 'unExitConfirm' : 'exit';
  else if (one.ownerUserIds.some((id) => !hasConfirmed(one, Number(id)))) one.qcState = 'unconfirm';
  else one.qcState = settled(one);
  return {};
};

/**
 * Stores the body under its stage and moves the state in one go. Callers must have passed
 * mustTake, as nothing is checked here.
 */
const change = (one: FacilityAcceptance, stage: Stage, body: object, qcState: FacilityAcceptance['qcState']) => {
  one.stages[stage] = body;
  one.qcState = qcState;
  one.updateTime = Date.now();
  return { id: one.id };
};

function sendSample(context: Context) {
  const one = mustTake(context, ['untest', 'unretest']);
  const body = context.body<{ quantity: string }>('quantity');
  return one.qcState === 'untest'
    ? change(one, 'testInfo', body, 'testing')
    : change(one, 'retestInfo', body, 'retesting');
}

function report(context: Context) {
  const one = mustTake(context, ['testing', 'retesting']);
  const body = context.body<{ qualified: boolean }>('qualified');
  // A first test that fails leads to a retest, and a retest that fails leads to exit. Passing
  // either one gives tested.
  return one.qcState === 'testing'
    ? change(one, 'testReportInfo', body, body.qualified ? 'tested' : 'unretest')
    : change(one, 'retestReportInfo', body, body.qualified ? 'tested' : 'exit');
}

/**
 * This step is the applicant's own, so it asks for ModifySelf instead of the ModifyGrant that
 * mustTake expects by default.
 */
const leave = (context: Context) =>
  change(
    mustTake(context, ['unExitConfirm'], 'ModifySelf'),
    'exitConfirmInfo',
    context.body<{ sceneFiles: unknown }>('sceneFiles'),
    'exit',
  );

function remove(context: Context) {
  // The record is fetched before the rights are checked, because DeleteSelf is offered only for a
  // record that the user created.
  const one = record(context);
  context.mustHold(target, 'DeleteAll', ...(one.creatorId === me(context) ? ['DeleteSelf'] : []));
  removeAll(context.state.of(facilityAcceptances), context.param('id'));
  return {};
}

const root = '/quality/:projectId/facilityAcceptances';

export const routes = [
  get(root, list),
  get(`${root}/state/summary`, summary),
  get(`${root}/:id/detail`, detail),
  post(`${root}/commit`, apply),
  post(`${root}/:id/supervisorConfirm`, judge('supervisor')),
  post(`${root}/:id/ownerConfirm`, judge('owner')),
  post(`${root}/:id/test`, sendSample),
  put(`${root}/:id/report`, report),
  post(`${root}/:id/exitConfirm`, leave),
  del(`${root}/:id`, remove),
];
