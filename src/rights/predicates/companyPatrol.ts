/*
 * Decides what the user may do with patrols of the four types. The type and the step of the work
 * together name a module, whose stored rights are then tested. Environment patrols also depend on
 * the edition. The functions that take a type serve callers that learn it at run time, and those
 * with a type in their name are bound to one.
 */
import { TYPE_PROJECT_INSPECTION } from '#/core/constants';
import { EditionConfig } from '#/core/edition';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import {
  BrowseAll,
  hasRights,
  isHasBrowseAll,
  isHasModifyAll,
  isHasModifySelf,
  type MaybeRights,
} from '../actionRights';
import { deletesOwn } from './rows';

/**
 * These codes are both the values that callers pass as `type` and the keys of `kinds`. A new type
 * needs an entry there, or it has no rights at all.
 */
const quality = TYPE_PROJECT_INSPECTION.TYPE_PROJECT_INSPECTION_QUALITY.code;
const safety = TYPE_PROJECT_INSPECTION.TYPE_PROJECT_INSPECTION_SAFETY.code;
const others = TYPE_PROJECT_INSPECTION.TYPE_PROJECT_INSPECTION_OTHER.code;
const environment = TYPE_PROJECT_INSPECTION.TYPE_PROJECT_INSPECTION_ENVIRONMENT.code;

/** The part of a module's name that stands for the type of patrol. */
const kinds: Record<string, string> = {
  [quality]: 'Quality',
  [safety]: 'Safety',
  [others]: 'Others',
  [environment]: 'Environment',
};

/**
 * The quality type and the step "Check" give `Tellan_Project_Inspection_Quality_Check`. An unknown
 * type gives undefined, so no name with a gap in it is ever looked up.
 */
const rightsOn = (type: string, step: 'Check' | 'Rectification' | 'Review'): MaybeRights =>
  kinds[type] ? storage.loadAuthority(`Tellan_Project_Inspection_${kinds[type]}_${step}`) : undefined;

/** Some editions have no environment patrols. */
const isOffered = (type: string): boolean =>
  type !== environment || EditionConfig.hasPatrolInpspectionEnvironmentManagementModule();

const browses = (type: string) => (): boolean => isHasBrowseAll(rightsOn(type, 'Check'));
/** Whether the user can see records of this type. */
export const hasPatrolInspectionBrowseAuthority = (type: string): boolean => isOffered(type) && browses(type)();
export const hasPatrolInspectionQualityBrowserAuthority = browses(quality);
export const hasPatrolInspectionSafetyBrowserAuthority = browses(safety);
export const hasPatrolInspectionOthersBrowserAuthority = browses(others);
export const hasPatrolInspectionEnvironmentBrowserAuthority = browses(environment);
/** Patrols of the type "other" are not enough to show the feature. */
export const hasPatrolInspectionBrowserAuthority = (): boolean =>
  [quality, safety, environment].some((type) => isOffered(type) && browses(type)());

/**
 * Either right is enough. For a type that the edition does not offer, the rights stay undefined
 * and both tests fail, even if the server granted them.
 */
export const hasPatrolInspectionCreateAuthority = (type: string): boolean => {
  const rights = isOffered(type) ? rightsOn(type, 'Check') : undefined;
  return isHasModifyAll(rights) || isHasModifySelf(rights);
};
export const hasPatrolInspectionCreateQualityAuthority = () => hasPatrolInspectionCreateAuthority(quality);
export const hasPatrolInspectionCreateSafetyAuthority = () => hasPatrolInspectionCreateAuthority(safety);
export const hasPatrolInspectionCreateOthersAuthority = () => hasPatrolInspectionCreateAuthority(others);
export const hasPatrolInspectionCreateEnvironmentAuthority = () => hasPatrolInspectionCreateAuthority(environment);

/**
 * Rectifications and reviews have modules of their own, so the right to create a patrol does not
 * include them.
 */
export const hasPatrolInspectionCreateRectifyAuthority = (type: string): boolean =>
  isOffered(type) && isHasModifySelf(rightsOn(type, 'Rectification'));
export const hasPatrolInspectionCreateReviewAuthority = (type: string): boolean =>
  isOffered(type) && isHasModifySelf(rightsOn(type, 'Review'));

/**
 * With DeleteSelf alone, user 31 can delete a patrol created by 31 but not one by 32. Without a
 * creator, only DeleteAll helps.
 */
export const hasPatrolInspectionDeleteAuthority = (type: string, creator?: Id | null): boolean =>
  isOffered(type) && deletesOwn(rightsOn(type, 'Check'), { creator });
const deletes = (type: string) => (creator?: Id | null) => hasPatrolInspectionDeleteAuthority(type, creator);
export const hasPatrolInspectionDeleteQualityAuthority = deletes(quality);
export const hasPatrolInspectionDeleteSafetyAuthority = deletes(safety);
export const hasPatrolInspectionDeleteOthersAuthority = deletes(others);
export const hasPatrolInspectionDeleteEnvironmentAuthority = deletes(environment);

/**
 * Both the edition and the user's right must allow it. The edition is asked first, so the right is
 * not read where the function does not exist.
 */
export const hasPatrolInspectionBatchAssignmentAuthority = (): boolean =>
  EditionConfig.hasPatrolInpspectionBatchAssignment() &&
  hasRights('Tellan_Project_Inspection_Batch_Assignment', [BrowseAll]);
