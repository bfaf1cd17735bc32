/*
 * Turns a module and a role into the list of targets with the actions allowed on each. The table
 * is keyed by module, then role, then target, and moduleRights flattens the innermost level. A
 * module that is not in the table gives an empty list, so it grants nothing.
 */
import type { Role } from './accounts';

type Rights = Record<string, string[]>;

/**
 * Contains every action of the four lists below. These arrays are shared between modules and
 * returned without copying, so callers must not change them.
 */
const manage = ['BrowseAll', 'ModifyAll', 'DeleteAll', 'ModifyGrant', 'ModifySelf', 'DeleteSelf'];
const read = ['BrowseAll'];
/**
 * Sees all records but changes or deletes only with the rights for one's own.
 */
const inspect = ['BrowseAll', 'ModifySelf', 'DeleteSelf'];
/**
 * Does not include browsing, which the roles get through the check target instead.
 */
const rectify = ['ModifyGrant'];
const review = ['ModifySelf'];

/** The rights that each module's targets grant, by what the person does on site. */
const rightsOfModules: Record<string, Record<Role, Rights>> = {
  Tellan_Integration_Quality_Manage_For_Mobile: {
    manager: { Quality_Check: manage, Quality_Rectification: rectify, Quality_Risk: review },
    inspector: { Quality_Check: inspect },
    responsible: { Quality_Check: read, Quality_Rectification: rectify },
    reviewer: { Quality_Check: read, Quality_Risk: review },
  },
  Tellan_Integration_Safety_Manage_For_Mobile: {
    manager: { Safety_Check: manage, Safety_Rectification: rectify, Safety_Review: review },
    inspector: { Safety_Check: inspect },
    responsible: { Safety_Check: read, Safety_Rectification: rectify },
    reviewer: { Safety_Check: read, Safety_Review: review },
  },
  Tellan_Document_For_Mobile: {
    manager: { Tellan_Document: manage },
    inspector: { Tellan_Document: inspect },
    responsible: { Tellan_Document: read },
    reviewer: { Tellan_Document: read },
  },
  Tellan_Offline_Setting_For_Mobile: {
    manager: { Tellan_Offline_Setting_For_Mobile: read },
    inspector: { Tellan_Offline_Setting_For_Mobile: read },
    responsible: { Tellan_Offline_Setting_For_Mobile: read },
    reviewer: { Tellan_Offline_Setting_For_Mobile: read },
  },
};

/** What the person may do in one module, as the client stores it. */
export const moduleRights = (moduleCode: string, role: Role) =>
  Object.entries(rightsOfModules[moduleCode]?.[role] ?? {}).map(([authTargetCode, actionRights]) => ({
    authTargetCode,
    actionRights,
  }));
