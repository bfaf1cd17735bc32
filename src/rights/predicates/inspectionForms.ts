import { EditionConfig } from '#/core/edition';
import { storage } from '#/core/session';
import {
  isHasBrowse,
  isHasDeleteAll,
  isHasDeleteSelf,
  isHasModifyAll,
  isHasModifySelf,
  type MaybeRights,
} from '../actionRights';

/** In an edition without inspection forms, the user has no rights on them. */
const formRights = (): MaybeRights =>
  EditionConfig.hasInpsectionFormsModule() ? storage.loadAuthority('InspectionForm_Check') : undefined;

export const isInspectionFormBrowser = (): boolean => isHasBrowse(formRights());

/** `own`: the form belongs to the user. */
export const isInspectionFormCheckSubmit = (_ignored: unknown, own: boolean): boolean =>
  isHasModifyAll(formRights()) || (own && isHasModifySelf(formRights()));

export const isInspectionFormCheckDelete = (_ignored: unknown, own: boolean): boolean =>
  isHasDeleteAll(formRights()) || (own && isHasDeleteSelf(formRights()));

export const isInspectionFormCreate = (): boolean => isInspectionFormCheckSubmit(null, true);
export const isInspectionFormCheckCreate = isInspectionFormCreate;
