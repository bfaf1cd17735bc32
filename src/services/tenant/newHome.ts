import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { MenuItem, ModuleRecord } from '#/core/records';
import { storage } from '#/core/session';
import { getItem, setItem } from '#/platform/storage/keyValue';
import { read, readList } from '#/transport/ask';
import { getBasisModules } from '../appModules';
import { byCode } from './rights';

/** How a tenant wants the client to look. */
export interface EnterpriseProfile {
  mobileThemeSetting?: string;
  /** A picture for the header, or its address. */
  mobileCustomHeaderAttachment?: string | { url?: string };
}

export const getEnterpriseProfile = () => read<EnterpriseProfile>('/pmbasic/enterprise/enterpriseProfile');

/**
 * The codes of the modules that the user has in a project, or without one at the enterprise level. The device keeps the
 * reply for offline use.
 */
export const getModuleCodes = async (projectId?: Id): Promise<string[]> => {
  const where = projectId ? { deptId: projectId, platForm: 'MOBILE' } : {};
  const held = await read<{ moduleCodes?: string[] } | undefined>('/uaa/auths/availableModules', where);
  // A user without modules gets an empty list, so a missing list is an error.
  if (!held?.moduleCodes) throw new Error('The modules have not arrived.');
  return held.moduleCodes;
};

/** The content of the newer home page: one menu for all levels of the tenant, and the modules in it. */
export interface HomeMenu {
  menu: MenuItem[];
  /** By code. Each has a mark if the user has it at the enterprise level. */
  modules: Record<string, ModuleRecord>;
}

const fetchHomeMenu = async (): Promise<HomeMenu> => {
  const where = { portalType: 'ALL', portalPlatform: 'MOBILEV2' };
  const menu = await readList<MenuItem>('/app/portals/menus/byPortalType', where, { forceFetch: true });
  const codes = menu.flatMap(({ moduleCode }) => moduleCode || []);
  const [held, modules] = await Promise.all([getModuleCodes(), codes.length ? getBasisModules(codes) : []]);
  return { menu, modules: byCode(modules.map((one) => ({ ...one, isEnterprise: held.includes(one.code) }))) };
};

const menuKey = () => `_kmenu:${storage.getTenantId()}:${storage.getUserId()}`;

/** Returns the stored menu at once. `onChange` is called if the server has changed it since. */
export const loadHomeMenu = async (onChange: (fresh: HomeMenu) => void): Promise<HomeMenu> => {
  const key = menuKey();
  const kept = await getItem(key);
  const renew = async () => {
    const fresh = await fetchHomeMenu();
    if (key !== menuKey()) throw new Error(t('用户或租户已切换'));
    const text = JSON.stringify(fresh);
    if (text === kept) return fresh;
    await setItem(key, text);
    if (kept) onChange(fresh);
    return fresh;
  };
  if (!kept) return renew();
  renew().catch((error: unknown) => logError('menu of the newer home', error));
  return JSON.parse(kept);
};
