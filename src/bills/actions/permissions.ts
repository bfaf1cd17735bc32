import { QC_STATE_STAGED, waitsForRectification, waitsForReview } from '#/core/constants';
import type { Id } from '#/core/ids';
import { containsMe, isMe, isRectificationAssignment } from '#/rights/persons';
import type { BillDetail, BillInfo } from '#/services/bills';
import type { BillFeature } from '../feature';

/** The user's own bill that is not submitted yet; it opens in the create page. */
export const maySubmit = ({ rights }: BillFeature, bill: BillInfo): boolean =>
  bill.qcState === QC_STATE_STAGED && isMe(bill.creatorId) && rights.create(bill.inspectionType);

/** Nobody has begun to work on the bill. */
export const mayEdit = ({ rights, config }: BillFeature, { inspectionInfo, progressInfos }: BillDetail): boolean =>
  waitsForRectification(inspectionInfo.qcState) &&
  Boolean(config().form.edit) &&
  !progressInfos?.length &&
  !inspectionInfo.assignmentUsers?.length &&
  isMe(inspectionInfo.creatorId) &&
  rights.rectify(inspectionInfo.inspectionType);

export const mayRectify = ({ rights }: BillFeature, bill: BillInfo): boolean =>
  waitsForRectification(bill.qcState) &&
  rights.rectify(bill.inspectionType) &&
  (isMe(bill.responsibleUserId) || isRectificationAssignment(bill));

export const mayReview = ({ rights }: BillFeature, bill: BillInfo): boolean =>
  waitsForReview(bill.qcState) &&
  rights.review(bill.inspectionType) &&
  ((!bill.multiReview && isMe(bill.creatorId)) || containsMe(bill.reviewers) || containsMe(bill.reviewAssignmentUsers));

/** The right counts in the project of the bill, which may be another than the current one. */
export const mayDelete = ({ rights }: BillFeature, bill: BillInfo, projectId?: Id): boolean =>
  rights.remove(bill.inspectionType, bill.qcState, projectId);
