import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { withColon } from '#/core/punctuation';
import { storage } from '#/core/session';
import { emit, ownTopic, publishNamed } from '#/platform/events';
import { inOrder } from '#/platform/inOrder';
import { keepTrying } from '#/transport/network/keepTrying';
import { RequestError, refusalText } from '#/transport/RequestError';
import type { RequestOptions } from '#/transport/request';
import { tellFailure } from '#/transport/tellFailure';
import * as ties from './ties';

const tellers = {
  submitted: ties.submitThirdInspectionById,
  closed: ties.closeThirdInspectionById,
  deleted: ties.deleteThirdInspectionById,
};

/**
 * What follows a change once the server has it, and has named a new record. Plain data, since the change may wait for a
 * network before, or end with the client and come back.
 */
export interface Notice {
  /** The problem of an outside firm from which the bill was made, and what has become of the bill. */
  problem?: { id: Id; now: keyof typeof tellers };
  /** For what the new record was made, in its project; it stands there as `id`, or under another name. */
  relation?: { projectId: Id; record: object; as?: 'relationId' };
  /** The visit to a fixed point from which a safety bill was raised, and the name under which a web module hears of it. */
  visit?: { projectId: Id; inspectionId: Id; topic?: string };
  /** The evaluation of a sample from which a quality bill has followed. */
  evaluation?: Omit<ties.LinkedBill, 'qualityId'> & { projectId: Id; sampleId: Id; evaluationId: Id };
}

/** Something has followed from the record that a notice names, whether the two are tied by now or later. */
export const FOLLOWED = ownTopic<[notice: Notice]>('recordFollowed');

/** The queue sends forms also while their project works offline. */
const direct: RequestOptions = { forceFetch: true, online: false, silent: true };

const send = async ({ notice, id }: Pick<Waiting, 'notice' | 'id'>): Promise<void> => {
  const { problem, relation, visit, evaluation } = notice;
  if (problem) await tellers[problem.now]({ id: problem.id }, direct);
  if (id === undefined) return;
  if (relation) {
    const { projectId, record, as = 'id' } = relation;
    await ties.relateRecords(projectId, { ...record, [as]: id }, direct);
  }
  if (evaluation) {
    const { projectId, sampleId, ...bill } = evaluation;
    await ties.connectSampleProjectRelation({ projectId, id: sampleId, props: { ...bill, qualityId: id } }, direct);
  }
  if (visit) {
    const { topic, ...place } = visit;
    const params = { ...place, safetyId: id };
    const response = await ties.createConnections(params, direct);
    publishNamed(topic, JSON.stringify({ params, response, onSuccessSubKey: topic }));
  }
};

interface Waiting {
  notice: Notice;
  /** What the server has called the new record. */
  id?: Id;
  since: number;
}

/** After so many milliseconds nobody waits for it any more. */
const MONTH = 30 * 86_400_000;

const keyOfUser = () => `notices_${storage.getUserId()}_${storage.loadLastTenant()}`;

const waitingIn = (key: string): Waiting[] =>
  (storage.getItem<Waiting[]>(key) ?? []).filter(({ since }) => Date.now() - since < MONTH);

/** Its own words, and no breakdown: the server will not say anything else tomorrow. */
const refusalOf = (error: unknown): string =>
  error instanceof RequestError && !error.needLogin && !((error.response?.status ?? 0) >= 500)
    ? refusalText(error.body)
    : '';

const tell = async (key: string, waiting: Waiting): Promise<void> => {
  const isIt = (one: Waiting) => JSON.stringify(one) === JSON.stringify(waiting);
  // Somebody else may have told it meanwhile, or its user may have left.
  if (!storage.isLogin() || keyOfUser() !== key || !waitingIn(key).some(isIt)) return;
  try {
    await send(waiting);
  } catch (error) {
    logError('what follows a record', error);
    const refusal = refusalOf(error);
    if (!refusal) {
      background.later();
      return emit(FOLLOWED, waiting.notice);
    }
    tellFailure(`${withColon(t('关联失败'))}${refusal}`);
  }
  storage.setItem(
    key,
    waitingIn(key).filter((one) => !isIt(one)),
  );
  emit(FOLLOWED, waiting.notice);
  emit('quality_refreshElements');
};

const turns = inOrder();

/** The server refuses what it is told twice, and the network may come back while somebody tells it. */
const tellOnce = (key: string, waiting: Waiting): Promise<void> =>
  turns(JSON.stringify(waiting), () => tell(key, waiting));

/**
 * Does what has to follow a change that the server has. What fails for want of an answer is kept and done later, after a
 * restart as well. Resolves after the first try.
 */
export const sendNotice = async (notice: Notice, id?: Id): Promise<void> => {
  const key = keyOfUser();
  const waiting = { notice, id, since: Date.now() };
  storage.setItem(key, [...waitingIn(key), waiting]);
  await tellOnce(key, waiting);
};

const background = keepTrying('what follows records', async () => {
  const key = keyOfUser();
  for (const waiting of waitingIn(key)) await tellOnce(key, waiting);
});

/** Does what was left to do, now and whenever the network comes back. */
export const sendNotices = background.begin;

/** Whether something that fits has been made, but could not be told of yet. */
export const isNoticed = (fits: (notice: Notice) => boolean): boolean =>
  waitingIn(keyOfUser()).some(({ notice }) => fits(notice));
