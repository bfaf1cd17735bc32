import type { Id } from '#/core/ids';
import type { RequestOptions } from '../transport/request';
import { postData } from '../transport/rest';
import { closeThirdInspectionById, deleteThirdInspectionById, submitThirdInspectionById } from './outsideInspection';

/** Who else has to hear of a change once the server has it. Plain data, since the change may wait on the device first. */
export interface Notice {
  /** The problem of an outside firm from which the bill was made, and what has become of the bill. */
  problem?: { id: Id; now: keyof typeof tellers };
  /** What the new bill was made for, in its project. */
  relation?: { projectId: Id; record: object };
}

const tellers = {
  submitted: submitThirdInspectionById,
  closed: closeThirdInspectionById,
  deleted: deleteThirdInspectionById,
};

/** `billId` is what the server has called a new bill. */
export const sendNotice = async (
  { problem, relation }: Notice,
  billId?: Id,
  options: RequestOptions = {},
): Promise<void> => {
  if (problem) await tellers[problem.now]({ id: problem.id }, options);
  if (relation && billId) {
    const { projectId, record } = relation;
    await postData(`/safety/safety/relation/${projectId}`, { ...record, id: billId }, {}, options);
  }
};
