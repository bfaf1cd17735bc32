/*
 * Decides whether the current user may rectify, review or go on editing a patrol record. Each
 * answer needs a fitting state, a right for the inspection type, and a personal tie to the record.
 */
import {
  QC_STATE_DELAYED,
  QC_STATE_DELAYED_UNREVIEWED,
  QC_STATE_STAGED,
  QC_STATE_UNRECTIFIED,
  QC_STATE_UNREVIEWED,
} from '#/core/constants';
import type { Id } from '#/core/ids';
import { containsMe, isMe, type Reviewer } from '#/rights/persons';
import {
  hasPatrolInspectionCreateAuthority,
  hasPatrolInspectionCreateRectifyAuthority,
  hasPatrolInspectionCreateReviewAuthority,
} from '#/rights/predicates/companyPatrol';

export interface PatrolRecord {
  id?: Id;
  inspectionType?: string;
  qcState?: string;
  description?: string;
  files?: { objectId?: string }[];
  creatorId?: Id;
  responsibleUserId?: Id;
  assignmentUsers?: Reviewer[];
  reviewAssignmentUsers?: Reviewer[];
  reviewers?: Reviewer[];
  taskItemId?: Id;
}

const isIn = (states: string[], { qcState = '' }: PatrolRecord) => states.includes(qcState);

/** The one to whom a task was handed on last has it. */
const heldByLast = (people: Reviewer[] | undefined): boolean | undefined => {
  // There are three outcomes: undefined when nobody was assigned, otherwise whether the last one
  // is the user. The callers' ?? relies on this: with [me, B] the answer is false and the
  // responsible user is not consulted, which || would do.
  const last = people?.at(-1);
  return last && containsMe([last]);
};

export const mayRectify = (record: PatrolRecord): boolean =>
  isIn([QC_STATE_DELAYED, QC_STATE_UNRECTIFIED], record) &&
  hasPatrolInspectionCreateRectifyAuthority(record.inspectionType ?? '') &&
  (heldByLast(record.assignmentUsers) ?? isMe(record.responsibleUserId));

/**
 * The last assignee decides first, then membership among the reviewers; the creator reviews only
 * when both lists are empty or missing.
 */
export const mayReview = (record: PatrolRecord): boolean =>
  isIn([QC_STATE_UNREVIEWED, QC_STATE_DELAYED_UNREVIEWED], record) &&
  hasPatrolInspectionCreateReviewAuthority(record.inspectionType ?? '') &&
  (heldByLast(record.reviewAssignmentUsers) ??
    (record.reviewers?.length ? containsMe(record.reviewers) : isMe(record.creatorId)));

/** The user's own record that is not submitted yet. */
export const isOwnDraft = (record: PatrolRecord): boolean =>
  isIn([QC_STATE_STAGED], record) &&
  hasPatrolInspectionCreateAuthority(record.inspectionType ?? '') &&
  isMe(record.creatorId);
