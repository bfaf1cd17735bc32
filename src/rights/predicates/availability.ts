/*
 * Answers whether features are offered to the user. A feature counts as available if its module
 * can be found with a code, whatever rights the user holds on it. A few answers come from the
 * edition instead, and uploading to the cloud gallery needs an actual right.
 */
import { EditionConfig } from '#/core/edition';
import type { Id } from '#/core/ids';
import { isWebClient } from '#/platform/client';
import { hasRights } from '../actionRights';
import { TELLAN_MODULE_CODE } from '../moduleCodes';
import { getModuleInfoByCode } from '../modules';

const isAvailable = (code: string, projectId?: Id | null): boolean =>
  Boolean(getModuleInfoByCode(code, projectId)?.code);

/**
 * Returns a function, so the module is looked up at each call and not once on import, when no menu
 * may be loaded yet.
 */
const shown = (module: keyof typeof TELLAN_MODULE_CODE) => (): boolean => isAvailable(TELLAN_MODULE_CODE[module].code);

/** Whether a feature has a menu entry. */
export const isQualityShow = (projectId?: Id | null): boolean =>
  isAvailable(TELLAN_MODULE_CODE.Tellan_Integration_Quality_Manage_For_Mobile.code, projectId);
/**
 * The predicates made by `shown` take no project, unlike `isQualityShow`, so they look up the
 * module without one.
 */
export const isSafetyShow = shown('Tellan_Integration_Safety_Manage_For_Mobile');
export const isMeasurementShow = shown('Tellan_Integration_Measurement_Manage_For_Mobile');
export const isInspectionFormShow = shown('Tellan_Integration_InspectionForm_Manage_For_Mobile');
export const isFixPointShow = (): boolean => isAvailable('Tellan_Patrol_Record_For_Mobile');
export const isPatrolShow = (): boolean => isAvailable('Tellan_Project_Patrol_Inspection_For_Mobile');
export const isEquipmentShow = shown('Tellan_Integration_Quality_Facility_For_Mobile');
export const isStatisticsShow = shown('Tellan_Integration_Dashboard_For_Mobile');

export const hasAcceptInspectionType = (): boolean => EditionConfig.hasAcceptInspectionType();
/** No module grants this right, so such safety bills cannot be created. */
export const isSafetyAcceptCreate = (): boolean => false;
export const isProgressManagementSupervision = (): boolean => EditionConfig.hasSupervisionFunc();

const gallery = 'STD_Field_Tellan_Gallery_For_Mobile';
/** The client's own album is only on phones. */
export const hasAppGalleryAuthority = (): boolean =>
  !isWebClient() && ['Tellan_Local_Photo', gallery].some((code) => isAvailable(code));
/**
 * A menu entry for the gallery is not enough to upload. The right is checked on the same module.
 */
export const hasCloudGalleryUploadAuthority = (): boolean => hasRights(gallery, ['CloudGalleryUpload']);
