import type { Id } from './ids';

/** The user's membership in a tenant; its `id` is the member id that records name as creator, handler or assignee. */
export interface UserTenant {
  id: Id;
  tenantId: Id;
  tenantName: string;
  /** When the client last renewed its copy. */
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

/** The server's answer to "who am I". */
export interface UserInfo {
  username?: string;
  name?: string;
  qrnAccountId?: Id;
  /** The password is still the one that the tenant handed out. */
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

/** One portal that a tenant offers. */
export interface Portal {
  type: string;
  platform: string;
}

export interface MenuItem {
  id: Id;
  parentId?: Id;
  /** Holds marks for the menu version, offline use and badges. */
  code?: string;
  name: string;
  /** Registered name of the page or view, or the entry's place on the page such as "leftBarItem". */
  type?: string;
  /** Wins over `type` where both name a page. */
  path?: string;
  moduleCode?: string;
  /** An icon's name or a full address. */
  icon?: string;
  /** 1 shown, 2 hidden. */
  showType?: number;
  visible?: boolean;
  orderNum?: number;
  ignoreAuth?: boolean;
  isModule?: boolean;
  isToolkit?: boolean;
  /** The module is missing or needs a newer client. */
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

/** Where a module's badge values come from. */
interface BadgeConfig {
  badgeDataUrl: string;
  options?: object;
  badgesConfig: { dataPath: string; badgeKey: string }[];
}

export interface ModuleExtData {
  icon?: string;
  businessCode?: string;
  /** Which child of the root menu holds the tabs after a change of the portal. */
  menuIndex?: number;
  staticUrl?: string;
  badgeKey?: string;
  badgeKeys?: string[];
  badgeConfigs?: BadgeConfig[];
  /** Further settings belong to the feature that reads them. */
  [setting: string]: unknown;
}

export interface ModuleRecord {
  id: Id;
  code: string;
  name: string;
  extData?: ModuleExtData;
  loaded?: boolean;
  /** Its rights were loaded before, and still serve where nobody answers. */
  wasLoaded?: boolean;
  isEnterprise?: boolean;
}

export interface Organisation {
  id: Id;
  parentId?: Id;
  /** "PROJECT" for a project; any other value is a level of the enterprise. */
  type: string;
  name: string;
  /** JSON text with `BusinessCategoryCode` and, one level deeper, the project's attributes. */
  extData?: string;
  hasSubData?: number;
  selectable?: boolean;
  order?: number;
  color?: string;
}

/** What the user may do with one kind of record, for example "BrowseAll" or "ModifySelf". */
export interface ActionRights {
  authTargetCode: string;
  actionRights: string[];
}

/** A firm that works on a project; the code names its part, for example "SGDW" for the contractor. */
export interface CooperationCorp {
  id: Id;
  coperationAuthEnum?: string;
  coperationName: string;
  /** The firm itself, whatever the project. */
  coperationId?: Id;
  /** How sections of a site name their contractor. */
  code?: string;
  coperationRoles?: { userId: Id; name?: string; title?: string }[];
}
