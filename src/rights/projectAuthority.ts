import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { getAuthTargetRights } from '#/services/organisation';
import { loadCustomConfig } from '#/services/tenant';
import { reachesServer } from '#/transport/network/connection';
import { BrowseAll, isHasBrowseAll, isHasDeleteAll, isHasModifyAll } from './actionRights';
import { Tellan_MasterData_Partner, Tellan_Project_List } from './moduleCodes';

const tenantOr = (tenantId: Id): Id | undefined =>
  tenantId || JSON.parse(storage.loadTenantInfo() || '{}').value?.tenantId;

/** Returns the user's rights on a type of record. In offline mode there is no response. */
const loadRights = async (code: string, tenantId: Id): Promise<string[] | undefined> => {
  const reply = await getAuthTargetRights(code, tenantId);
  return reply && 'data' in reply ? reply.data?.actionRights : undefined;
};

/** Always false: there are no portals to choose from, so the page lists projects. */
export const getPortals = (callback?: (hasPortals: boolean) => void): void => callback?.(false);

/** The tenant whose projects the user is viewing. It can differ from the current one. */
export const setTempProjectTenantId = (tenantId: Id = '0'): void => {
  storage.tempProjectTenantId = tenantId;
};
export const tempProjectTenantId = (): Id => storage.tempProjectTenantId || '0';

let latestLoad = 0;

/** Loads the user's rights on a tenant's projects. If it is called several times, only the latest call applies. */
export const loadProjectAuthority = async (callback: (ok: boolean) => void, tenantId: Id = '0'): Promise<void> => {
  setTempProjectTenantId(tenantId);
  const load = ++latestLoad;
  storage.projectAuthority = undefined;
  let ok = false;
  try {
    const tenant = tenantOr(tenantId);
    if (!tenant) throw new Error('获取项目权限失败，没有租户信息');
    // The settings are missing if the user has not opened any project of this tenant yet.
    const [rights] = await Promise.all([loadRights(Tellan_Project_List, tenant), loadCustomConfig(tenant)]);
    if (load === latestLoad) storage.projectAuthority = storage.loadAuthority(null, rights ?? [BrowseAll]);
    ok = true;
  } catch (error) {
    logError('项目权限-----err', error);
  }
  callback(ok);
};

/** Loads the user's rights on a tenant's partners. If this fails, the earlier rights stay. */
export const loadPartnerAuthority = async (tenantId: Id = 0): Promise<string[] | undefined> => {
  const tenant = tenantOr(tenantId);
  if (!tenant) {
    logError('partner权限-----err', '获取项目权限失败，没有租户信息');
    return undefined;
  }
  try {
    const rights = await loadRights(Tellan_MasterData_Partner, tenant);
    if (rights || reachesServer()) storage.partnerRights = storage.loadAuthority(null, rights ?? []);
    return rights;
  } catch (error) {
    logError('partner权限-----err', error);
    return undefined;
  }
};

export const hasProjectsBrowseAllRight = (): boolean => isHasBrowseAll(storage.projectAuthority);

/** The edition has this off by default, but a tenant can allow creating projects on phones. */
const hasProjectModule = (): boolean =>
  !!TenantCustomConfig.customConfig('commonConfig', {}, tempProjectTenantId()).projectModule.enable;

export const hasProjectsDeleteAllRight = (): boolean => hasProjectModule() && isHasDeleteAll(storage.projectAuthority);

export const hasProjectsModifyAllRight = (): boolean =>
  hasProjectModule() && reachesServer() && isHasModifyAll(storage.projectAuthority);

export const hasPartnerModifyAllRight = (): boolean => hasProjectModule() && isHasModifyAll(storage.partnerRights);
