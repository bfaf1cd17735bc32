/*
 * Decides what the user may do with fixed-point patrols, by the rights on two modules and by the
 * settings of the tenant. Rights and settings are read at each call, so a change of project or
 * tenant needs no reset here.
 */
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { isHasAnyRight, isHasBrowseAll, isHasDeleteSelf, isHasModifySelf, type MaybeRights } from '../actionRights';
import { Tellan_FIX_POINT_INSPECTION } from '../moduleCodes';

const safetyRecords = 'STD_Field_Tellan_Safety_Patrol_Record_For_Mobile';

/** Two modules grant rights on fixed-point patrols. One of them is enough. */
const onEither = (test: (rights: MaybeRights) => boolean): boolean =>
  [safetyRecords, Tellan_FIX_POINT_INSPECTION].some((code) => test(storage.loadAuthority(code)));

const listSettings = () => TenantCustomConfig.fixPointCustomConfig().list;

/**
 * Any right on this module is enough, even DeleteSelf, while the other module must grant
 * BrowseAll.
 */
export const isBrowseFixPointSafety = (): boolean => isHasAnyRight(storage.loadAuthority(safetyRecords));
export const isBrowseFixPoint = (): boolean =>
  isBrowseFixPointSafety() || isHasBrowseAll(storage.loadAuthority(Tellan_FIX_POINT_INSPECTION));
export const isCreateFixPoint = (): boolean => onEither(isHasModifySelf);
export const isDeleteFixPointTask = (): boolean => onEither(isHasDeleteSelf);

export const hasFixPointQrScanAuthority = (): boolean => listSettings().hasQrScan;
export const hasFixPointTempCreateAuthority = (): boolean => listSettings().hasTempCreate;
export const hasFixPointFilterAuthority = (): boolean => listSettings().hasFilterState;
/**
 * The setting only switches the function on. The user must also be able to create patrols.
 */
export const hasFixPointBatchAssignmentAuthority = (): boolean => listSettings().hasAssignment && isCreateFixPoint();
export const isFixPointV2 = (): boolean => hasFixPointBatchAssignmentAuthority() || hasFixPointFilterAuthority();
