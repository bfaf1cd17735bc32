import type { Id } from '#/core/ids';
import type { MenuItem, ModuleRecord } from '#/core/records';
import { getBasisModules } from './appModules';
import { read } from './ask';
import { byCode } from './tenant/rights';

/** How a tenant wants the client to look. */
export interface EnterpriseProfile {
  mobileThemeSetting?: string;
  /** A picture for the header, or its address. */
  mobileCustomHeaderAttachment?: string | { url?: string };
}

export const getEnterpriseProfile = () => read<EnterpriseProfile>('/pmbasic/enterprise/enterpriseProfile');

/** The device keeps these replies, so that the home also opens without a network. */
const kept = { online: false };

/** The menu of the newer home: one for all levels of the tenant. */
export const getHomeMenu = () =>
  read<MenuItem[]>('/app/portals/menus/byPortalType', { portalType: 'ALL', portalPlatform: 'MOBILEV2' }, kept);

/** Codes of the modules that the user holds in a project, or without one on the level of the enterprise. */
export const getHeldModules = async (projectId?: Id): Promise<string[]> => {
  const where = projectId ? { deptId: projectId, platForm: 'MOBILE' } : {};
  return (await read<{ moduleCodes?: string[] }>('/uaa/auths/availableModules', where, kept)).moduleCodes ?? [];
};

export const getModulesByCode = async (codes: string[]): Promise<Record<string, ModuleRecord>> =>
  byCode(codes.length ? await getBasisModules(codes) : []);
