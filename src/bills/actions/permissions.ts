import { QC_STATE_STAGED, waitsForRectification, waitsForReview } from '#/core/constants';
import type { Id } from '#/core/ids';
import { containsMe, isMe, isRectificationAssignment } from '#/rights/persons';
import type { BillDetail, BillInfo } from '#/services/bills';
import type { BillFeature } from '../feature';

/** The user's own draft, which opens in its form. */
export const maySubmit = ({ rights }: BillFeature, bill: BillInfo): boolean =>
  bill.qcState === QC_STATE_STAGED && isMe(bill.creatorId) && rights.create(bill.inspectionType);

/** Nobody has started to work on the bill. */
const isUntouched = ({ inspectionInfo, progressInfos }: BillDetail): boolean =>
  waitsForRectification(inspectionInfo.qcState) && !progressInfos?.length && !inspectionInfo.assignmentUsers?.length;

export const mayEdit = ({ rights, config }: BillFeature, detail: BillDetail): boolean =>
  isUntouched(detail) &&
  Boolean(config().form.edit) &&
  isMe(detail.inspectionInfo.creatorId) &&
  rights.rectify(detail.inspectionInfo.inspectionType);

/**
 * Whether a form can still change the bill: a draft until it is submitted, any other bill until somebody works on it.
 */
export const isChangeable = (detail: BillDetail, isDraft: boolean): boolean => {
  const { qcState } = detail.inspectionInfo;
  return !qcState || qcState === QC_STATE_STAGED || (!isDraft && isUntouched(detail));
};

export const mayRectify = ({ rights }: BillFeature, bill: BillInfo): boolean =>
  waitsForRectification(bill.qcState) &&
  rights.rectify(bill.inspectionType) &&
  (isMe(bill.responsibleUserId) || isRectificationAssignment(bill));

export const mayReview = ({ rights }: BillFeature, bill: BillInfo): boolean =>
  waitsForReview(bill.qcState) &&
  rights.review(bill.inspectionType) &&
  ((!bill.multiReview && isMe(bill.creatorId)) || containsMe(bill.reviewers) || containsMe(bill.reviewAssignmentUsers));

/** The right depends on the project of the bill, which may not be the current one. */
export const mayDelete = ({ rights }: BillFeature, bill: BillInfo, projectId?: Id): boolean =>
  rights.remove(bill.inspectionType, bill.qcState, projectId);
