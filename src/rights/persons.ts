import { type Id, sameId } from '#/core/ids';
import { storage } from '#/core/session';

/** Somebody whose review a bill waits for. */
export interface Reviewer {
  userId?: Id | null;
  userIdTo?: Id | null;
  reviewed?: boolean;
}

/** A step of a bill's history. */
interface ProcessRecord {
  billType?: string;
  handlerId?: Id | null;
}

interface BillFlags {
  isCc?: unknown;
  isRectificationAssignment?: unknown;
}

export const isMe = (userId: Id | null | undefined): boolean => sameId(userId, storage.loadTenant());

interface Round {
  userId?: Id | null;
  /** Ids joined by ",". */
  allAssignmentUserId?: string | null;
}

/** The user makes the visit, or was asked to make it for a colleague. */
export const isExecutor = ({ userId, allAssignmentUserId }: Round): boolean =>
  isMe(userId) || (allAssignmentUserId ?? '').split(',').some((id) => !!id && isMe(id));

/** Whether a review of the user is still missing. */
export const containsMe = (reviewers?: (Reviewer | null | undefined)[] | null): boolean =>
  Boolean(reviewers?.some((one) => one && !one.reviewed && isMe(one.userId || one.userIdTo)));

export const isCc = (bill?: BillFlags | null): boolean => Boolean(bill?.isCc);

export const isRectificationAssignment = (bill?: BillFlags | null): boolean => Boolean(bill?.isRectificationAssignment);

/** Whether the user made one of the reviews that end the history. */
export const isReviewed = (records?: ProcessRecord[] | null): boolean => {
  const history = records ?? [];
  const lastOther = history.findLastIndex(({ billType }) => billType !== '复查');
  return history.slice(lastOther + 1).some(({ handlerId }) => isMe(handlerId));
};
