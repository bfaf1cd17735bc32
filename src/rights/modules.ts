import { trustModule } from '#/core/hosts';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { readSettings } from '#/core/readSettings';
import type { ActionRights, MenuItem, ModuleExtData, ModuleRecord } from '#/core/records';
import { type AvailableEntries, storage } from '#/core/session';
import * as api from '#/services/appModules';
import * as tenant from '#/services/tenant';
import { isOfflineMenuItem } from '#/services/tenant/menuTree';
import { byCode } from '#/services/tenant/rights';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';

export { getMenuInfoById, loadAuthorities, switchPortal } from '#/services/tenant';

/** The modules that the user holds in an organisation, by code, with their settings as the server sent them. */
export const getAvailableModules = (projectId?: Id | null): Record<string, ModuleRecord> =>
  storage.loadAuthority('availableModules', null, projectId)?.items[0] ?? {};

/** Members of a module's settings that say where its pages, those of its messages and its counts are. */
const places = ['staticUrl', 'redirectUrl', 'url', 'badgeDataUrl'];

/** Somebody has typed these settings, so any part may be of another kind. */
const addressesIn = ({ typeMap, badgeConfigs, ...settings }: ModuleExtData): string[] =>
  [settings, ...Object.values(Object(typeMap)), ...Object.values(Object(badgeConfigs))].flatMap((part) =>
    places.flatMap((name) => Object(part)[name] ?? []).map(String),
  );

/**
 * A module as the client's own server has set it up, now or when the device kept its record. Only that vouches for the
 * hosts on which it lives: whatever pages, links and messages say of a module never comes here.
 */
const asSetUp = (module?: ModuleRecord): ModuleRecord | undefined => {
  if (!module) return undefined;
  const extData: ModuleExtData = readSettings(module.extData);
  for (const address of addressesIn(extData)) trustModule(address);
  return { ...module, extData };
};

export const getModuleInfoByCode = (code?: string | null, projectId?: Id | null): ModuleRecord | undefined =>
  asSetUp(code ? getAvailableModules(projectId)[code] : undefined);

interface HomeEntries {
  menus: Record<string, MenuItem>;
  modules: Record<string, ModuleRecord>;
}

/** What the newer home shows beside the apps of an organisation, and the tenant whose home it is. */
let home: HomeEntries & { tenantId?: Id } = { menus: {}, modules: {} };

export const noteHome = (entries: HomeEntries): void => {
  home = { tenantId: storage.loadLastTenant(), ...entries };
};

const ofHome = (): HomeEntries | undefined => (storage.isCurrentTenant(home.tenantId) ? home : undefined);

/** A module that shows in this tenant, as an app or not. */
export const findModule = (code?: string | null): ModuleRecord | undefined =>
  getModuleInfoByCode(code) ?? asSetUp(code ? ofHome()?.modules[code] : undefined);

/** The web address that the server's menu gives an entry. It may be any page, so it vouches for no host. */
export const menuAddress = (menuId: Id): string | undefined =>
  tenant.getMenuInfoById(menuId, null, ofHome()?.menus[menuId]).config?.url;

/** The module behind a menu entry. */
export const getModuleInfoByMenuId = (menuId: Id): ModuleRecord | undefined =>
  getModuleInfoByCode(tenant.getMenuInfoById(menuId).moduleCode);

/** Whether a menu entry can be used in the present online or offline state. Only modules need the network. */
export const checkOnline = (menuId: Id, isOnline: boolean): boolean => {
  if (isOnline || !storage.loadAuthority('onlineOnlyMenus')?.items[0]?.[menuId]) return true;
  const { moduleCode, code } = tenant.getMenuInfoById(menuId);
  return !moduleCode || isOfflineMenuItem(code);
};

/** Asks the server for a module that the user's own list may lack. */
export const getAppModulesInfo = async (moduleCode: string): Promise<ModuleRecord | undefined> =>
  asSetUp((await api.getAppModulesInfo(moduleCode))?.data);

/** Notes for a project whether a module's rights are loaded, and with `module` also what the module is. */
export const updateModuleInfoByCode = (
  code: string,
  loaded: boolean,
  projectId?: Id | null,
  module: ModuleRecord | undefined = getAvailableModules(projectId)[code],
): void => {
  if (!module) return;
  const modules = { ...getAvailableModules(projectId), [code]: { ...module, loaded } };
  storage.setActionRightsAll(projectId ?? storage.loadProject(), { availableModules: [modules] });
};

/** Brings the modules of a project that the user only visits, where the session has none of it. */
export const loadVisitedModules = async (projectId: Id): Promise<void> => {
  if (Object.keys(getAvailableModules(projectId)).length) return;
  const { modules } = ofHome() ?? {};
  if (modules) storage.setActionRightsAll(projectId, { availableModules: [byCode(Object.values(modules))] });
  else await tenant.loadModuleAvailableModules(projectId);
};

type StoredRights = Partial<AvailableEntries>;

const withoutRights = ({ availableMenus, availableModules, onlineOnlyMenus }: StoredRights): StoredRights => {
  const modules = Object.entries(availableModules?.[0] ?? {});
  const unloaded = Object.fromEntries(
    modules.map(([code, module]) => [code, { ...module, loaded: false, wasLoaded: false }]),
  );
  return { availableMenus, availableModules: [unloaded], onlineOnlyMenus };
};

/**
 * Forgets what the device's users may do with the records of modules. The menus stay: they open the home at the next login
 * even if the server does not answer. Only those of the user who wants to be forgotten go too.
 */
export const clearActionRights = (forgotten?: Id): void => {
  for (const [key, projects] of Object.entries(storage.storageData)) {
    if (!key.startsWith('actionRights_')) continue;
    const kept = Object.entries(projects as Record<string, StoredRights>).map(([id, one]) => [id, withoutRights(one)]);
    storage.setItem(key, key === `actionRights_${forgotten}` ? undefined : Object.fromEntries(kept));
  }
};

/** Without a network the records of these modules are made in the project's offline mode only. */
const hasOfflineMode = (moduleCode?: string, projectId?: Id | null): boolean => {
  const menus = storage.loadAuthority('availableMenus', null, projectId)?.items[0] ?? {};
  return Object.values(menus).some((menu) => menu.moduleCode === moduleCode && isOfflineMenuItem(menu.code));
};

/**
 * Loads a module's rights, which the predicates then see; rejects when they cannot be loaded. An entry that ignores
 * rights opens all the same. Without a network those that were loaded before count for a module that has no offline mode.
 */
export const getModuleAuthTargets = async (
  projectId: Id | null | undefined,
  moduleCode?: string,
  tenantId?: Id,
  ignoreAuth = false,
): Promise<ActionRights[]> => {
  try {
    return await tenant.getModuleAuthTargets(projectId, moduleCode, tenantId, false);
  } catch (error) {
    const isAlone = !reachesServer() || isUnanswered(error);
    const isKnown = isAlone && getModuleInfoByCode(moduleCode, projectId)?.wasLoaded;
    if (!ignoreAuth && (!isKnown || hasOfflineMode(moduleCode, projectId))) throw error;
    logError('getModuleAuthTargets', error);
    return [];
  }
};

/** The address of the web module behind a business or module code, for an organisation or the current one. */
export const getModuleThirdUrl = async (
  businessCode?: string | null,
  orgId?: Id | null,
  orgType?: string | null,
  moduleCode?: string | null,
): Promise<string | undefined> => {
  const code = businessCode || moduleCode;
  if (!code) return undefined;
  const project = storage.loadProject('', true);
  const config = project ? undefined : storage.loadLocalConfig(storage.loadLastTenant());
  const nodeId = orgId || project || config?.orgId || '';
  const nodeType = orgType || (project ? storage.project : config?.orgType) || '';
  const url = (await api.getBasisThirdPagesUrl(code, nodeId, nodeType))?.data?.url;
  if (url) trustModule(url);
  return url;
};
