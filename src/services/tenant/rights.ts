import { EditionConfig } from '#/core/edition';
import { type Id, sameId } from '#/core/ids';
import { setCurrentOrg, setRootOrg } from '#/core/kept/localValues';
import { logError } from '#/core/log';
import type { ActionRights, ModuleRecord, Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { isClientOffline, isOfflineModal, reachesServer } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import { requireList } from '#/transport/request';
import * as api from '../account/api';
import { getBasisModules, getBasisPortalsMenus } from '../appModules';
import * as dictionaries from '../dictionaries';
import { queryByDataScopeWithRoot } from '../organisation';
import { getTenantConfig } from '../tenantConfigs';
import { hasMenus } from './menus';
import { buildAvailableMenus, type MenuMap } from './menuTree';
import { organisationData, storeOrganisations } from './organisations';
import { presentUser } from './place';

const isGiven = (tenantId: Id) => Boolean(tenantId) && String(tenantId) !== '0';

const storedMenus = (projectId: Id): MenuMap =>
  storage.loadAuthority('availableMenus', null, projectId)?.items[0] ?? {};

type Modules = Record<string, ModuleRecord>;

/**
 * The rights on a module are loaded when it is opened. `wasLoaded` marks those of `earlier` loads, which are used if
 * the server does not answer.
 */
export const byCode = (modules: ModuleRecord[], earlier: Modules = {}): Modules =>
  Object.fromEntries(
    modules.map((module) => {
      const { loaded, wasLoaded = loaded } = earlier[module.code] ?? {};
      return [module.code, { ...module, loaded: false, wasLoaded }];
    }),
  );

const iconsOf = (modules: ModuleRecord[]): Record<string, string> =>
  Object.fromEntries(modules.flatMap(({ code, extData }) => (extData?.icon ? [[code, extData.icon]] : [])));

/** Loads an organisation's menus and modules into the session. */
export const loadModuleAvailableModules = async (
  projectId: Id,
  tenantId: Id = '0',
  useStored = false,
): Promise<MenuMap> => {
  // The newer home page loads its own menus. They belong to no project and follow other rules.
  const hasOwnMenus = storage.isNewArchitecture() && (!isGiven(tenantId) || storage.isCurrentTenant(tenantId));
  // A project in offline mode has its own menu, which depends on its downloaded data.
  const isOffline = isOfflineModal({ projectId, tenantId: isGiven(tenantId) ? tenantId : storage.getTenantId() });
  const isKnown = !isOffline && (!isConnected() || isClientOffline()) && hasMenus(projectId);
  if (useStored || hasOwnMenus || isKnown) return storedMenus(projectId);
  const portalType = sameId(projectId, storage.enterprise) ? storage.enterprise : storage.project;
  const list = await getBasisPortalsMenus(false, tenantId, portalType, projectId);
  const held = (await api.getModuleAvailableModules(projectId, tenantId))?.data?.moduleCodes;
  // A user without modules gets an empty list, so a missing list is an error.
  if (!list || !held) throw new Error('The menus have not arrived.');
  const { menus, onlineOnly, moduleCodes } = buildAvailableMenus(list, held, isOffline);
  try {
    const modules = await getBasisModules(moduleCodes, tenantId, projectId);
    storage.moduleIcon = iconsOf(modules);
    storage.setActionRightsAll(projectId, {
      availableMenus: [menus],
      availableModules: [byCode(modules, storage.loadAuthority('availableModules', null, projectId)?.items[0])],
      onlineOnlyMenus: [onlineOnly],
    });
  } catch (error) {
    // The menus of an earlier load can still be used. Without them, the home page would be empty.
    if (!storedMenus(projectId).root) throw error;
    logError('获取模块信息失败', error);
  }
  return menus;
};

/** If the request fails, the settings of earlier loads stay valid. */
export const loadCustomConfig = async (tenantId: Id): Promise<void> => {
  const { data, failed } = await getTenantConfig<Record<string, unknown>>('Tellan_Mobile_Custom_Config', tenantId);
  if (failed) return;
  storage.customConfig = data ?? {};
  TenantCustomConfig.saveCustomConfig(String(tenantId));
};

export const loadTenantSettings = async (tenantId: Id): Promise<void> => {
  await loadCustomConfig(tenantId);
  try {
    await EditionConfig.localAppPhotoConfigDictConfig(dictionaries);
  } catch (error) {
    logError('获取租户配置失败', error);
  }
};

/** The tenant's first organisation is the current one until the user chooses another. */
const enterRootOrganisation = (
  root: Organisation,
  tenantId: Id,
  flags: { external: boolean; externalEnterpriseDisabled: boolean },
): void => {
  const { id, type, name } = root;
  const config = storage.loadLocalConfig(tenantId);
  storage.saveLocalConfig(
    {
      ...config,
      orgId: config?.orgId || id,
      orgType: config?.orgType || type,
      orgName: config?.orgName || name,
      ...flags,
      BusinessCategoryCode: organisationData(root).BusinessCategoryCode,
    },
    tenantId,
  );
  setRootOrg({ id, type, name }, tenantId);
  setCurrentOrg({ id, type, name }, tenantId);
};

/**
 * Loads everything that determines what the user sees in an organisation. Fails if the menus or the organisations
 * cannot be loaded.
 */
export const reloadAuthorities = async (projectId: Id, tenantId: Id = '0', useStored = false): Promise<void> => {
  const tenant = isGiven(tenantId) ? tenantId : storage.getTenantId();
  const user = presentUser();
  await loadModuleAvailableModules(projectId, tenant, useStored);
  const { data = [], ...flags } = await queryByDataScopeWithRoot('', 'PROJECT', tenant, projectId);
  await loadTenantSettings(tenant);
  user.check();
  storeOrganisations(tenant, data);
  storage.external = flags.external;
  storage.externalEnterpriseDisabled = flags.externalEnterpriseDisabled;
  const [root] = data;
  if (root?.id && root.type) enterRootOrganisation(root, tenant, flags);
  else storage.lastUpdataData = Date.now();
};

/** Does not call back if the user has logged out meanwhile, even if another one has logged in. */
export const loadAuthorities = (
  projectId: Id,
  callback: (ok: boolean) => void,
  tenantId: Id = '0',
  useStored = false,
): void => {
  const user = presentUser();
  const answer = (ok: boolean) => {
    if (storage.getLoginToken() && user.isPresent()) callback(ok);
  };
  reloadAuthorities(projectId, tenantId, useStored).then(
    () => answer(true),
    (error: unknown) => {
      logError('loadAuthorities', error);
      answer(false);
    },
  );
};

/** Loads the user's rights on the records of a module. A reply that arrives after a switch is not stored. */
export const getModuleAuthTargets = async (
  projectId: Id | null | undefined,
  moduleCode?: string,
  tenantId: Id = '0',
  silent = true,
): Promise<ActionRights[]> => {
  if (!moduleCode) return [];
  const organisation = projectId || storage.loadProject();
  const session = () => `${storage.getUserId()} ${storage.getTenantId()}`;
  const asked = { session: session(), wasCurrent: storage.isCurrentProject(organisation) };
  const reply = await api.getModuleAuthTargets(organisation, moduleCode, tenantId, silent);
  // The rights from an earlier visit stay valid.
  if (!reply && isClientOffline()) return [];
  if (!reply) throw new Error('The rights have not arrived.');
  const rights = requireList(reply);
  const isLate = asked.session !== session() || (asked.wasCurrent && !storage.isCurrentProject(organisation));
  if (isLate) return rights;
  const set = (code: string, held: string[] | null) => storage.setActionRights(code, held, false, organisation);
  // The server leaves out targets on which the user has no rights, so earlier rights are removed first.
  const targets = `targets of ${moduleCode}`;
  for (const code of storage.loadAuthorityWithDefault(targets, [], organisation).items) set(code, null);
  for (const { authTargetCode, actionRights } of rights) set(String(authTargetCode), actionRights);
  set(
    targets,
    rights.map(({ authTargetCode }) => String(authTargetCode)),
  );
  // This changes the session's own record, which the next call stores together with the rights. Without a network, they
  // come from the device and may have changed on the server, so they are requested again later.
  const module = storage.loadAuthority('availableModules', null, organisation)?.items[0]?.[moduleCode];
  if (module) Object.assign(module, { loaded: reachesServer(), wasLoaded: true });
  storage.setActionRights(null, null, true, organisation);
  return rights;
};
