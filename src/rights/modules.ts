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
import { requireData } from '#/transport/request';

export { getMenuInfoById, loadAuthorities, switchPortal } from '#/services/tenant';

/** Returns the user's modules in an organisation by code, with their settings as the server sent them. */
export const getAvailableModules = (projectId?: Id | null): Record<string, ModuleRecord> =>
  storage.loadAuthority('availableModules', null, projectId)?.items[0] ?? {};

/** Settings of a module that contain URLs: of its pages, its messages' pages and its badge counts. */
const places = ['staticUrl', 'redirectUrl', 'url', 'badgeDataUrl'];

/** These settings are typed by hand, so any part may have the wrong type. */
const addressesIn = ({ typeMap, badgeConfigs, ...settings }: ModuleExtData): string[] =>
  [settings, ...Object.values(Object(typeMap)), ...Object.values(Object(badgeConfigs))].flatMap((part) =>
    places.flatMap((name) => Object(part)[name] ?? []).map(String),
  );

/**
 * Returns a module as the client's own server has configured it. Only this configuration makes the module's hosts
 * trusted. Never pass data from pages, links or messages.
 */
const trustedModule = (module?: ModuleRecord): ModuleRecord | undefined => {
  if (!module) return undefined;
  const extData: ModuleExtData = readSettings(module.extData);
  for (const address of addressesIn(extData)) trustModule(address);
  return { ...module, extData };
};

export const getModuleInfoByCode = (code?: string | null, projectId?: Id | null): ModuleRecord | undefined =>
  trustedModule(code ? getAvailableModules(projectId)[code] : undefined);

interface HomeEntries {
  menus: Record<string, MenuItem>;
  modules: Record<string, ModuleRecord>;
}

/** The additional modules of the newer home page, and the user and tenant to which they belong. */
let home: HomeEntries & { owner?: string } = { menus: {}, modules: {} };

const presentOwner = () => `${storage.getUserId()} ${storage.getTenantId()}`;

export const noteHomeEntries = (entries: HomeEntries): void => {
  home = { owner: presentOwner(), ...entries };
};

const currentHomeEntries = (): HomeEntries | undefined => (home.owner === presentOwner() ? home : undefined);

/** Returns the menu of the newer home page, which is the same in all organisations of the tenant. */
export const homeMenus = (): Record<string, MenuItem> => currentHomeEntries()?.menus ?? {};

/** Loads the menu of the newer home page if a link or message opens a page before the home page. */
export const loadHomeEntries = async (): Promise<void> => {
  if (!storage.isNewArchitecture() || currentHomeEntries()) return;
  const owner = presentOwner();
  const { loadHomeMenu } = await import('#/services/tenant/newHome');
  const { menu, modules } = await loadHomeMenu(() => undefined);
  if (owner !== presentOwner() || currentHomeEntries()) return;
  noteHomeEntries({ menus: Object.fromEntries(menu.map((entry) => [entry.id, entry])), modules });
};

/**
 * Returns a module that is visible in this tenant, as an app or on the home page. The home page has the latest settings:
 * those of the apps are only updated when the user opens the tab with the apps.
 */
export const findModule = (code?: string | null): ModuleRecord | undefined =>
  trustedModule(code ? currentHomeEntries()?.modules[code] : undefined) ?? getModuleInfoByCode(code);

/** Returns the URL of a menu entry. It can be any page, so its host is not trusted. */
export const menuAddress = (menuId: Id): string | undefined =>
  tenant.getMenuInfoById(menuId, null, currentHomeEntries()?.menus[menuId]).config?.url;

/** Returns the module of a menu entry. */
export const getModuleInfoByMenuId = (menuId: Id): ModuleRecord | undefined =>
  getModuleInfoByCode(tenant.getMenuInfoById(menuId).moduleCode);

/** Whether a menu entry can be used at the moment, online or offline. Only modules need a network. */
export const checkOnline = (menuId: Id, isOnline: boolean): boolean => {
  if (isOnline || !storage.loadAuthority('onlineOnlyMenus')?.items[0]?.[menuId]) return true;
  const { moduleCode, code } = tenant.getMenuInfoById(menuId);
  return !moduleCode || isOfflineMenuItem(code);
};

/** Asks the server for a module that may be missing in the user's module list. */
export const getAppModulesInfo = async (moduleCode: string): Promise<ModuleRecord | undefined> =>
  trustedModule((await api.getAppModulesInfo(moduleCode))?.data);

/** Stores for a project whether a module's rights are loaded and, if `module` is given, its record. */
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

/** Loads the modules of a project that is opened only temporarily, unless they are known. */
export const loadVisitedModules = async (projectId: Id): Promise<void> => {
  if (Object.keys(getAvailableModules(projectId)).length) return;
  const { modules } = currentHomeEntries() ?? {};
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
 * Deletes all users' rights on this device. The menus stay, because the home page needs them at the next login if the
 * server does not respond. Only those of the user `forgotten` are deleted too.
 */
export const clearActionRights = (forgotten?: Id): void => {
  for (const [key, projects] of Object.entries(storage.storageData)) {
    if (!key.startsWith('actionRights_')) continue;
    const kept = Object.entries(projects as Record<string, StoredRights>).map(([id, one]) => [id, withoutRights(one)]);
    storage.setItem(key, key === `actionRights_${forgotten}` ? undefined : Object.fromEntries(kept));
  }
};

/** Whether records of the module can be created without a network only in the project's offline mode. */
const hasOfflineMode = (moduleCode?: string, projectId?: Id | null): boolean => {
  const menus = storage.loadAuthority('availableMenus', null, projectId)?.items[0] ?? {};
  return Object.values(menus).some((menu) => menu.moduleCode === moduleCode && isOfflineMenuItem(menu.code));
};

/**
 * Loads a module's rights for the predicates. Rejects if they cannot be loaded, unless `ignoreAuth` is set. If the
 * server does not respond, rights that were loaded earlier apply, except for modules with an offline mode.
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

/**
 * Returns the URL of the web module with a business or module code, for the given or the current organisation. Fails if
 * the device works offline and does not have it.
 */
export const getModuleThirdUrl = async (
  businessCode?: string | null,
  orgId?: Id | null,
  orgType?: string | null,
  moduleCode?: string | null,
): Promise<string | undefined> => {
  const code = businessCode || moduleCode;
  if (!code) return undefined;
  const project = storage.loadProject('', true);
  const config = project ? undefined : storage.loadLocalConfig(storage.getTenantId());
  const nodeId = orgId || project || config?.orgId || '';
  const nodeType = orgType || (project ? storage.project : config?.orgType) || '';
  const url = requireData(await api.getBasisThirdPagesUrl(code, nodeId, nodeType))?.url;
  if (url) trustModule(url);
  return url;
};
