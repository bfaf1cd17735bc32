import { EditionConfig } from '#/core/edition';
import { type Id, sameId } from '#/core/ids';
import { setCurrentOrg, setRootOrg } from '#/core/kept/localValues';
import { logError } from '#/core/log';
import type { ActionRights, ModuleRecord, Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { isClientOffline, isOfflineModal } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import * as api from '../account/api';
import { getBasisModules, getBasisPortalsMenus } from '../appModules';
import * as dictionaries from '../dictionaries';
import { queryByDataScopeWithRoot } from '../organisation';
import { getTenantConfig } from '../tenantConfigs';
import { hasMenus } from './menus';
import { buildAvailableMenus, type MenuMap } from './menuTree';
import { keepOrganisations, organisationData } from './organisations';

const isGiven = (tenantId: Id) => Boolean(tenantId) && String(tenantId) !== '0';

const storedMenus = (projectId: Id): MenuMap =>
  storage.loadAuthority('availableMenus', null, projectId)?.items[0] ?? {};

type Modules = Record<string, ModuleRecord>;

/** Their rights are loaded anew by whoever opens them; those of `earlier` loads serve where nobody answers. */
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
  // The newer home loads its menus itself: they are no project's, and shown by other rules.
  const hasOwnMenus = storage.isNewArchitecture() && (!isGiven(tenantId) || storage.isCurrentTenant(tenantId));
  // A project that is offline itself has a menu of its own, which its downloaded data give.
  const isOffline = isOfflineModal({ projectId, tenantId: isGiven(tenantId) ? tenantId : storage.loadLastTenant() });
  const isKnown = !isOffline && (!isConnected() || isClientOffline()) && hasMenus(projectId);
  if (useStored || hasOwnMenus || isKnown) return storedMenus(projectId);
  const portalType = sameId(projectId, storage.enterprise) ? storage.enterprise : storage.project;
  const list = await getBasisPortalsMenus(false, tenantId, portalType, projectId);
  const held = (await api.getModuleAvailableModules(projectId, tenantId))?.data?.moduleCodes;
  // Whoever may use nothing gets an empty list.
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
    // The menus of an earlier load still serve; without any, the home page would open empty.
    if (!storedMenus(projectId).root) throw error;
    logError('获取模块信息失败', error);
  }
  return menus;
};

/** A failed read leaves the settings of earlier loads in force. */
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

/** The tenant's first organisation is where the user stands until he chooses another. */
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

/** Loads all that decides what the user sees in an organisation; fails when the menus or organisations do. */
export const reloadAuthorities = async (projectId: Id, tenantId: Id = '0', useStored = false): Promise<void> => {
  const tenant = isGiven(tenantId) ? tenantId : storage.loadLastTenant();
  await loadModuleAvailableModules(projectId, tenant, useStored);
  const { data = [], ...flags } = await queryByDataScopeWithRoot('', 'PROJECT', tenant, projectId);
  await loadTenantSettings(tenant);
  keepOrganisations(tenant, data);
  storage.external = flags.external;
  storage.externalEnterpriseDisabled = flags.externalEnterpriseDisabled;
  const [root] = data;
  if (root?.id && root.type) enterRootOrganisation(root, tenant, flags);
  else storage.lastUpdataData = Date.now();
};

/** Tells nobody when the user has logged out meanwhile. */
export const loadAuthorities = (
  projectId: Id,
  callback: (ok: boolean) => void,
  tenantId: Id = '0',
  useStored = false,
): void => {
  const answer = (ok: boolean) => {
    if (storage.getLoginToken()) callback(ok);
  };
  reloadAuthorities(projectId, tenantId, useStored).then(
    () => answer(true),
    (error: unknown) => {
      logError('loadAuthorities', error);
      answer(false);
    },
  );
};

/** Loads what the user may do with a module's records. An answer that comes after a switch is not stored. */
export const getModuleAuthTargets = async (
  projectId: Id | null | undefined,
  moduleCode?: string,
  tenantId: Id = '0',
  silent = true,
): Promise<ActionRights[]> => {
  if (!moduleCode) return [];
  const organisation = projectId || storage.loadProject();
  const session = () => `${storage.getUserId()} ${storage.loadLastTenant()}`;
  const asked = { session: session(), wasCurrent: storage.isCurrentProject(organisation) };
  const reply = await api.getModuleAuthTargets(organisation, moduleCode, tenantId, silent);
  // Those of an earlier visit still count.
  if (!reply && isClientOffline()) return [];
  if (!reply) throw new Error('The rights have not arrived.');
  const rights = reply.data ?? [];
  const isLate = asked.session !== session() || (asked.wasCurrent && !storage.isCurrentProject(organisation));
  if (isLate) return rights;
  const set = (code: string, held: string[] | null) => storage.setActionRights(code, held, false, organisation);
  // The server leaves out what its user holds nothing on, also where he did before.
  const targets = `targets of ${moduleCode}`;
  for (const code of storage.loadAuthorityWithDefault(targets, [], organisation).items) set(code, null);
  for (const { authTargetCode, actionRights } of rights) set(String(authTargetCode), actionRights);
  set(
    targets,
    rights.map(({ authTargetCode }) => String(authTargetCode)),
  );
  // The record is the session's own; the next call stores it with the rights.
  const module = storage.loadAuthority('availableModules', null, organisation)?.items[0]?.[moduleCode];
  if (module) Object.assign(module, { loaded: true, wasLoaded: true });
  storage.setActionRights(null, null, true, organisation);
  return rights;
};
