import { QC_STATE_REVIEWED } from '#/core/constants';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { withColon } from '#/core/punctuation';
import { emit, ownTopic, publishNamed } from '#/platform/events';
import { readRecord } from '#/transport/ask';
import { keepSending } from '#/transport/network/keepSending';
import type { RequestOptions } from '#/transport/request';
import { showFailure } from '#/transport/showFailure';
import type { BillDetail } from './billRecords';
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
  problem?: {
    id: Id;
    now: keyof typeof problemRequests;
    /** The path of a bill that several people review. The notice is only sent if the bill is closed by then. */
    ifClosed?: string;
  };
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

interface Link {
  notice: Notice;
  /** The id that the server has given the new record. */
  id?: Id;
}

const isClosed = async (path: string): Promise<boolean> =>
  (await readRecord<BillDetail>(path, {}, direct)).inspectionInfo.qcState === QC_STATE_REVIEWED;

const send = async ({ notice, id }: Link): Promise<void> => {
  const { problem, relation, visit, evaluation } = notice;
  if (problem && (!problem.ifClosed || (await isClosed(problem.ifClosed)))) {
    await problemRequests[problem.now]({ id: problem.id }, direct);
  }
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

const links = keepSending<Link>('what follows records', {
  keptAs: 'notices',
  send,
  onRefused: (reason) => showFailure(`${withColon(t('关联失败'))}${reason}`),
  onTried: ({ notice }, isOver) => {
    emit(FOLLOWED, notice);
    if (isOver) emit('quality_refreshElements');
  },
});

/**
 * Call this before a change, and the result once the server has stored the change, to send what has to follow it. If
 * the server does not answer, or the user has logged out, the notice is kept and retried, even after a restart. Resolves
 * after the first try.
 */
export const noticeSender = () => {
  const add = links.adder();
  return (notice: Notice, id?: Id): Promise<void> => add({ notice, id });
};

/** Sends the waiting notices now, and again whenever the network returns. */
export const sendNotices = links.begin;

/** Whether a notice that matches still waits to be sent. */
export const hasWaitingNotice = (fits: (notice: Notice) => boolean): boolean =>
  links.waiting().some(({ notice }) => fits(notice));
