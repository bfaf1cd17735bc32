import type { Id } from './ids';

/** The user's membership in a tenant. Records refer to its `id` as their creator, handler or assignee. */
export interface UserTenant {
  id: Id;
  tenantId: Id;
  tenantName: string;
  /** When the client last refreshed its copy. */
  qrnUpldateTime?: string;
}

export interface AccountInfo {
  loginName: string;
  name: string;
  phone?: string;
  email?: string;
  qrnAccountId?: Id;
  userTenants?: UserTenant[];
}

/** The server's response to the request for the current user. */
export interface UserInfo {
  username?: string;
  name?: string;
  qrnAccountId?: Id;
  /** The user still has the initial password. */
  initPassword?: boolean;
  err?: unknown;
  accountInfo?: AccountInfo;
}

export interface Project {
  id: Id;
  name: string;
  code?: string;
  simpleName?: string;
}

/** A portal that a tenant offers. */
export interface Portal {
  type: string;
  platform: string;
}

export interface MenuItem {
  id: Id;
  parentId?: Id;
  /** Contains marks for the menu version, offline use and badges. */
  code?: string;
  name: string;
  /** Registered name of the page or view, or the entry's position on the page, such as "leftBarItem". */
  type?: string;
  /** Overrides `type` if both name a page. */
  path?: string;
  moduleCode?: string;
  /** Name or full URL of an icon. */
  icon?: string;
  /** 1: shown, 2: hidden. */
  showType?: number;
  visible?: boolean;
  orderNum?: number;
  ignoreAuth?: boolean;
  isModule?: boolean;
  isToolkit?: boolean;
  /** The module does not exist or needs a newer client. */
  unavailable?: boolean;
  children?: Id[];
  config?: {
    headerHide?: boolean;
    collapse?: boolean;
    collapsed?: boolean;
    portalType?: 'PROJECT' | 'ENTERPRISE';
    path?: string;
    url?: string;
  };
  extData?: { onlineOnly?: boolean };
  options?: object;
}

/** The source of a module's badge values. */
interface BadgeConfig {
  badgeDataUrl: string;
  options?: object;
  badgesConfig: { dataPath: string; badgeKey: string }[];
}

export interface ModuleExtData {
  icon?: string;
  businessCode?: string;
  /** Index of the child in the root menu that contains the tabs after the portal was changed. */
  menuIndex?: number;
  staticUrl?: string;
  badgeKey?: string;
  badgeKeys?: string[];
  badgeConfigs?: BadgeConfig[];
  /** Further settings are defined by the feature that reads them. */
  [setting: string]: unknown;
}

export interface ModuleRecord {
  id: Id;
  code: string;
  name: string;
  extData?: ModuleExtData;
  loaded?: boolean;
  /** Its rights were loaded earlier. They are still used if the server does not respond. */
  wasLoaded?: boolean;
  isEnterprise?: boolean;
}

export interface Organisation {
  id: Id;
  parentId?: Id;
  /** "PROJECT" for a project. Any other value is a level of the enterprise. */
  type: string;
  name: string;
  /** JSON text with `BusinessCategoryCode` and, one level deeper, the attributes of the project. */
  extData?: string;
  hasSubData?: number;
  selectable?: boolean;
  order?: number;
  color?: string;
}

/** The user's rights for one type of record, for example "BrowseAll" or "ModifySelf". */
export interface ActionRights {
  authTargetCode: string;
  actionRights: string[];
}

/** A company that works on a project. Its code stands for its role, for example "SGDW" for the contractor. */
export interface CooperationCorp {
  id: Id;
  coperationAuthEnum?: string;
  coperationName: string;
  /** Id of the company itself, the same in all projects. */
  coperationId?: Id;
  /** Id of the company's organisation, by which bills name the company. */
  deptId?: Id;
  /** The code by which sections of a site refer to their contractor. */
  code?: string;
  /** Includes people who have left. They are not `active`. */
  coperationRoles?: { userId: Id; name?: string; title?: string; active?: boolean }[];
}
