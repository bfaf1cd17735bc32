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
import { showFailure } from '#/transport/showFailure';
import * as linkRequests from './linkRequests';

const problemRequests = {
  submitted: linkRequests.submitThirdInspectionById,
  closed: linkRequests.closeThirdInspectionById,
  deleted: linkRequests.deleteThirdInspectionById,
};

/**
 * What has to follow a change once the server has stored it and returned the id of a new record. This is plain data,
 * because the change may first wait for a network, even across a restart.
 */
export interface Notice {
  /** The outside firm's problem from which the bill was made, and what has happened to the bill. */
  problem?: { id: Id; now: keyof typeof problemRequests };
  /** The record to link to the new one, in its project. The new id is sent as `id`, or in the field that `as` names. */
  relation?: { projectId: Id; record: object; as?: 'relationId' };
  /**
   * The visit to a fixed point from which a safety bill was raised, and the topic on which a web module is informed.
   */
  visit?: { projectId: Id; inspectionId: Id; topic?: string };
  /** The evaluation of a sample that led to a quality bill. */
  evaluation?: Omit<linkRequests.LinkedBill, 'qualityId'> & { projectId: Id; sampleId: Id; evaluationId: Id };
}

/** Another record has followed from the one in the notice, even if linking the two has to be retried. */
export const FOLLOWED = ownTopic<[notice: Notice]>('recordFollowed');

/** The queue also sends forms while their project is in offline mode. */
const direct: RequestOptions = { forceFetch: true, silent: true };

const send = async ({ notice, id }: Pick<Waiting, 'notice' | 'id'>): Promise<void> => {
  const { problem, relation, visit, evaluation } = notice;
  if (problem) await problemRequests[problem.now]({ id: problem.id }, direct);
  if (id === undefined) return;
  if (relation) {
    const { projectId, record, as = 'id' } = relation;
    await linkRequests.relateRecords(projectId, { ...record, [as]: id }, direct);
  }
  if (evaluation) {
    const { projectId, sampleId, ...bill } = evaluation;
    await linkRequests.connectSampleProjectRelation(
      { projectId, id: sampleId, props: { ...bill, qualityId: id } },
      direct,
    );
  }
  if (visit) {
    const { topic, ...place } = visit;
    const params = { ...place, safetyId: id };
    const response = await linkRequests.createConnections(params, direct);
    publishNamed(topic, JSON.stringify({ params, response, onSuccessSubKey: topic }));
  }
};

interface Waiting {
  notice: Notice;
  /** The id that the server has given the new record. */
  id?: Id;
  since: number;
}

/** A notice that is older than this is dropped. */
const MONTH = 30 * 86_400_000;

const keyOfUser = () => `notices_${storage.getUserId()}_${storage.getTenantId()}`;

const waitingIn = (key: string): Waiting[] =>
  (storage.getItem<Waiting[]>(key) ?? []).filter(({ since }) => Date.now() - since < MONTH);

/** The server's reason if it has refused for good. Empty after a server error, because a retry may succeed. */
const refusalOf = (error: unknown): string =>
  error instanceof RequestError && !error.needLogin && !((error.response?.status ?? 0) >= 500)
    ? refusalText(error.body)
    : '';

const notify = async (key: string, waiting: Waiting): Promise<void> => {
  const isIt = (one: Waiting) => JSON.stringify(one) === JSON.stringify(waiting);
  // Another call may have sent it meanwhile, or the user may have logged out.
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
    showFailure(`${withColon(t('关联失败'))}${refusal}`);
  }
  storage.setItem(
    key,
    waitingIn(key).filter((one) => !isIt(one)),
  );
  emit(FOLLOWED, waiting.notice);
  emit('quality_refreshElements');
};

const turns = inOrder();

/** Sends a notice only once at a time: the server refuses duplicates, and a retry may start during the first try. */
const notifyOnce = (key: string, waiting: Waiting): Promise<void> =>
  turns(JSON.stringify(waiting), () => notify(key, waiting));

/**
 * Sends what has to follow a change that the server has stored. If the server does not answer, the notice is kept and
 * retried, even after a restart. Resolves after the first try.
 */
export const sendNotice = async (notice: Notice, id?: Id): Promise<void> => {
  const key = keyOfUser();
  const waiting = { notice, id, since: Date.now() };
  storage.setItem(key, [...waitingIn(key), waiting]);
  await notifyOnce(key, waiting);
};

const background = keepTrying('what follows records', async () => {
  const key = keyOfUser();
  for (const waiting of waitingIn(key)) await notifyOnce(key, waiting);
});

/** Sends the waiting notices now, and again whenever the network returns. */
export const sendNotices = background.begin;

/** Whether a notice that matches still waits to be sent. */
export const hasWaitingNotice = (fits: (notice: Notice) => boolean): boolean =>
  waitingIn(keyOfUser()).some(({ notice }) => fits(notice));
