/*
 * Turns names of rights into predicates over a set of rights. The ready-made predicates take the
 * set from their caller, whereas hasRights looks it up by module code in the stored rights and
 * then applies the same test.
 */
import { type RightsSet, storage } from '#/core/session';

export const BrowseAll = 'BrowseAll';
export const BrowseSelf = 'BrowseSelf';
export const BrowseGrant = 'BrowseGrant';
export const BrowseUnit = 'BrowseUnit';
export const BrowsePublish = 'BrowsePublish';
export const ModifyAll = 'ModifyAll';
export const ModifySelf = 'ModifySelf';
export const ModifyGrant = 'ModifyGrant';
export const DeleteAll = 'DeleteAll';
export const DeleteSelf = 'DeleteSelf';

/** Missing rights count as not granted. */
export type MaybeRights = RightsSet | null | undefined;

/**
 * One accepted right is enough: holds('A', 'B') is true for a set that contains only B. A missing
 * set gives undefined for each right, which counts as false.
 */
const holds =
  (...accepted: string[]) =>
  (rights: MaybeRights): boolean =>
    accepted.some((right) => rights?.contains(right));

export const isHasBrowse = holds(BrowseAll, BrowseSelf, BrowseGrant, BrowseUnit, BrowsePublish);
export const isHasBrowseAll = holds(BrowseAll);
export const isHasModifySelf = holds(ModifySelf);
export const isHasModifyAll = holds(ModifyAll);
export const isHasModifyGrant = holds(ModifyGrant);
export const isHasDeleteAll = holds(DeleteAll);
export const isHasDeleteSelf = holds(DeleteSelf);
/**
 * Unlike the predicates above, this accepts rights of whatever name, as it looks only at the size
 * of the set.
 */
export const isHasAnyRight = (rights: MaybeRights): boolean => Boolean(rights?.size);

/** Whether the user has one of the rights for a module in the current project. */
export const hasRights = (moduleCode: string, rights: string[]): boolean =>
  holds(...rights)(storage.loadAuthorityWithDefault(moduleCode));
