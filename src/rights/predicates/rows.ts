/*
 * Describes predicates as data, so that a right can be added without writing a function. A row
 * holds a module, or a map from the type of bill to a module, then the test for its rights, then
 * the names of the predicate's parameters in the order in which callers pass them. `index.ts`
 * turns the rows into functions and binds the second table to the enterprise level. The order of
 * the names is therefore part of the interface, and a parameter called "ignored" only keeps the
 * place of an argument that has no effect.
 */
import {
  QC_STATE_STAGED,
  TYPE_CODE_QUALITY_ACCEPTANCE,
  TYPE_CODE_QUALITY_ACCEPTANCE_NEW,
  TYPE_CODE_QUALITY_INSPECTION,
  TYPE_CODE_QUALITY_PRACTICE,
} from '#/core/constants';
import {
  isHasBrowse,
  isHasBrowseAll,
  isHasDeleteAll,
  isHasDeleteSelf,
  isHasModifyAll,
  isHasModifyGrant,
  isHasModifySelf,
} from '../actionRights';
import { isMe } from '../persons';
import type { RightsTest, Row } from './toPredicates';

/** The right to delete own bills is enough for any bill that is not submitted yet, even if another user created it. */
export const deletesInState: RightsTest = (rights, { state }) =>
  isHasDeleteAll(rights) || (state === QC_STATE_STAGED && isHasDeleteSelf(rights));

/**
 * Unlike `deletesInState`, this looks at who created the record and not at its state. With
 * DeleteSelf, user 31 may delete a record of creator 31 in any state, but not one of creator 32.
 * With DeleteAll the creator does not matter. A row that uses this test must name "creator" among
 * its parameters, or only DeleteAll can allow the deletion. Company patrols call it directly with
 * a creator.
 */
export const deletesOwn: RightsTest = (rights, { creator }) =>
  isHasDeleteAll(rights) || (isHasDeleteSelf(rights) && isMe(creator));

/**
 * Browsing, creating and deleting quality bills share this map, so an entry added here changes all
 * three. The newer acceptance is added only in the row for creating. Its type therefore finds no
 * module when a bill is to be deleted, and the answer is false even for a user with DeleteAll on
 * `Quality_Accept_New`. Rectifications and reviews have separate maps, because other modules grant
 * them.
 */
const qualityBills = {
  [TYPE_CODE_QUALITY_INSPECTION]: 'Quality_Check',
  [TYPE_CODE_QUALITY_ACCEPTANCE]: 'Quality_Accept',
  [TYPE_CODE_QUALITY_PRACTICE]: 'Quality_Practice',
};
/**
 * Safety has no acceptance bills, so that type finds no module here and is refused whatever rights
 * the user holds. The keys are the same type codes as for quality, which lets callers pass one
 * type to either group of predicates. Browsing, creating and deleting use this map, while the rows
 * for rectifying and reviewing name their module directly and take no type into account.
 */
const safetyBills = {
  [TYPE_CODE_QUALITY_INSPECTION]: 'Safety_Check',
  [TYPE_CODE_QUALITY_PRACTICE]: 'Safety_Practice',
};

/** Rights within a project. If you start using a row of `externalRights.ts`, move it here. */
export const projectRows = {
  isNewQualityAcceptCreate: ['Quality_Accept_New', isHasModifySelf, 'ignored', 'project'],

  isQualityBrowserAuthority: [qualityBills, isHasBrowse, 'type', 'project'],
  isQualityCreateAuthority: [
    { ...qualityBills, [TYPE_CODE_QUALITY_ACCEPTANCE_NEW]: 'Quality_Accept_New' },
    isHasModifySelf,
    'type',
    'project',
  ],
  isQualityCreateRectifyAuthority: [
    {
      [TYPE_CODE_QUALITY_INSPECTION]: 'Quality_Rectification',
      [TYPE_CODE_QUALITY_ACCEPTANCE]: 'Quality_Accept_Rectification',
    },
    isHasModifyGrant,
    'type',
    'project',
  ],
  isQualityCreateReviewAuthority: [
    { [TYPE_CODE_QUALITY_INSPECTION]: 'Quality_Risk', [TYPE_CODE_QUALITY_ACCEPTANCE]: 'Quality_Accept_Review' },
    isHasModifySelf,
    'type',
    'project',
  ],
  isQualityDeleteAuthority: [qualityBills, deletesInState, 'type', 'state', 'project'],

  isSafetyBrowser: ['Safety_Check', isHasBrowse, 'ignored', 'project'],
  isSafetyCheckCreate: ['Safety_Check', isHasModifySelf, 'ignored', 'project'],
  isSafetyCreateRectify: ['Safety_Rectification', isHasModifyGrant, 'ignored', 'project'],
  isSafetyCreateReview: ['Safety_Review', isHasModifySelf, 'ignored', 'project'],

  isSafetyBrowserAuthority: [safetyBills, isHasBrowse, 'type', 'project'],
  isSafetyCreateAuthority: [safetyBills, isHasModifySelf, 'type', 'project'],
  isSafetyDeleteAuthority: [safetyBills, deletesInState, 'type', 'state', 'project'],

  isMeasurementBrowser: ['Measurement_Check', isHasBrowse],
  isMeasurementCreate: ['Measurement_Check', isHasModifySelf],
  isMeasurementCheckCreate: ['Measurement_Check', isHasModifySelf],
  isMeasurementCheckDelete: ['Measurement_Check', deletesInState, 'state'],
  isMeasurementCreateRectify: ['Measurement_Rectification', isHasModifyGrant],
  isMeasurementCreateReview: ['Measurement_Review', isHasModifySelf],
  isMeasurementSetQualified: ['Measurement_Qualify', isHasModifyAll],

  isEquipmentBrowser: ['Quality_Facility', isHasBrowse],
  isEquipmentCreate: ['Quality_Facility', isHasModifySelf],
  isEquipmentModify: ['Quality_Facility', isHasModifyGrant],
  isEquipmentDelete: ['Quality_Facility', deletesOwn, 'ignored', 'creator'],

  isDisinfectionSterilizationCreate: ['Tellan_AntiEpidemic_DisinfectionSterilization', isHasModifySelf],
  isSuppliesInStockBrowser: ['Tellan_AntiEpidemic_Supplies_InStock', isHasBrowse],
  isSuppliesInStockCreate: ['Tellan_AntiEpidemic_Supplies_InStock', isHasModifySelf],
  isSuppliesOutStockBrowser: ['Tellan_AntiEpidemic_Supplies_OutStock', isHasBrowse],
  isSuppliesOutStockCreate: ['Tellan_AntiEpidemic_Supplies_OutStock', isHasModifySelf],

  isCreateSeasonProblem: ['Tellan_Quarterly_Inspection_Question', isHasModifyAll],
  isRectifySeasonProblem: ['Tellan_Quarterly_Inspection_Question_Rectification', isHasModifyAll],
  isReviewSeasonProblem: ['Tellan_Quarterly_Inspection_Question_Review', isHasModifyAll],
  isCreateMonthProblem: ['Tellan_Monthly_Inspection_Question', isHasModifyAll],
  isExamineMonthProblem: ['Tellan_Monthly_Inspection_Question_Overrule', isHasModifyAll],
  isRectifyMonthProblem: ['Tellan_Monthly_Inspection_Question_Rectification', isHasModifyAll],
  isReviewMonthProblem: ['Tellan_Monthly_Inspection_Question_Review', isHasModifyAll],

  isCreateConstructLog: ['Tellan_Construction_Log', isHasModifyAll],
  isDeleteConstructLog: ['Tellan_Construction_Log', isHasDeleteAll],
  isCreateCredential: ['Tellan_Human_Identity_Integration', isHasModifyAll],

  isSelfEvaluation: ['Tellan_Sample_Project_For_Mobile_Self', isHasModifySelf],
  isEvaluation: ['Tellan_Sample_Project_For_Mobile_Review', isHasModifySelf],
  isFinalEvaluation: ['Tellan_Sample_Project_For_Mobile_Final', isHasModifySelf],

  isProgressManagementApprovalShow: ['Tellan_Progress_Management_Approval', isHasBrowseAll],
  isProgressManagementReview: ['Tellan_Progress_Management_Review', isHasModifyAll],
  isProgressManagementSupervisionAll: ['Tellan_Progress_Management_Supervision', isHasBrowseAll],
  isProgressManagementSupervisionModify: ['Tellan_Progress_Management_Supervision', isHasModifyAll],
} as const satisfies Record<string, Row>;

/** Rights on the enterprise level. */
export const enterpriseRows = {
  isBuildNodeModifyAll: ['Tellan_Project_Build_Node', isHasModifyAll],
  isInternalNodeModifyAll: ['Tellan_Project_Internal_Node', isHasModifyAll],
  isInternalNodeModifySelf: ['Tellan_Project_Internal_Node', isHasModifySelf],
} as const satisfies Record<string, Row>;
