import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';

/** A person who has to review a bill. */
export interface Reviewer {
  userId?: Id | null;
  userIdTo?: Id | null;
  reviewed?: boolean;
}

/** A step in the history of a bill. */
interface ProcessRecord {
  billType?: string;
  handlerId?: Id | null;
}

interface BillFlags {
  isCc?: unknown;
  isRectificationAssignment?: unknown;
}

export const isMe = (userId: Id | null | undefined): boolean => sameId(userId, storage.getMemberId());

interface Round {
  userId?: Id | null;
  /** Ids separated by ",". */
  allAssignmentUserId?: string | null;
}

/** Whether the user is responsible for the visit, or it was assigned to him. */
export const isExecutor = ({ userId, allAssignmentUserId }: Round): boolean =>
  isMe(userId) || (allAssignmentUserId ?? '').split(',').some((id) => !!id && isMe(id));

/** Whether a review by the user is still pending. */
export const containsMe = (reviewers?: (Reviewer | null | undefined)[] | null): boolean =>
  Boolean(reviewers?.some((one) => one && !one.reviewed && isMe(one.userId || one.userIdTo)));

export const isCc = (bill?: BillFlags | null): boolean => Boolean(bill?.isCc);

export const isRectificationAssignment = (bill?: BillFlags | null): boolean => Boolean(bill?.isRectificationAssignment);

/** Whether the user made one of the reviews at the end of the history. */
export const isReviewed = (records?: ProcessRecord[] | null): boolean => {
  const history = records ?? [];
  const lastOther = history.findLastIndex(({ billType }) => billType !== '复查');
  return history.slice(lastOther + 1).some(({ handlerId }) => isMe(handlerId));
};
