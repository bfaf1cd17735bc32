import { QC_STATE_STAGED, waitsForRectification, waitsForReview } from '#/core/constants';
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

/** A record that was handed over belongs to the last person who received it. */
const isLastAssignee = (people: Reviewer[] | undefined): boolean | undefined => {
  const last = people?.at(-1);
  return last && containsMe([last]);
};

/**
 * Whether the user has to rectify or review the record. A form that is restored after a login checks only this, because
 * the rights may not be loaded yet.
 */
export const isToRectify = (record: PatrolRecord): boolean =>
  waitsForRectification(record.qcState) && (isLastAssignee(record.assignmentUsers) ?? isMe(record.responsibleUserId));

export const isToReview = (record: PatrolRecord): boolean =>
  waitsForReview(record.qcState) &&
  (isLastAssignee(record.reviewAssignmentUsers) ??
    (record.reviewers?.length ? containsMe(record.reviewers) : isMe(record.creatorId)));

export const mayRectify = (record: PatrolRecord): boolean =>
  isToRectify(record) && hasPatrolInspectionCreateRectifyAuthority(record.inspectionType ?? '');

export const mayReview = (record: PatrolRecord): boolean =>
  isToReview(record) && hasPatrolInspectionCreateReviewAuthority(record.inspectionType ?? '');

/** The user's own draft. */
export const isOwnDraft = (record: PatrolRecord): boolean =>
  record.qcState === QC_STATE_STAGED &&
  hasPatrolInspectionCreateAuthority(record.inspectionType ?? '') &&
  isMe(record.creatorId);
