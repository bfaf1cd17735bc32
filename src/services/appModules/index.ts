import type { Id } from '#/core/ids';
import type { MenuItem, ModuleRecord } from '#/core/records';
import * as api from './api';

export * from './api';

/**
 * The portal's menu as a flat list. With `useStored` there is no request, because the caller reads the stored menus.
 */
export const getBasisPortalsMenus = async (
  useStored: boolean,
  tenantId?: Id,
  portalType?: string,
  instanceId?: Id | null,
): Promise<MenuItem[] | undefined> =>
  useStored ? undefined : (await api.getBasisPortalsMenus(tenantId, portalType, instanceId))?.data;

export const getBasisModules = async (codes: string[], tenantId?: Id, projectId?: Id): Promise<ModuleRecord[]> => {
  const reply = await api.getBasisModules(codes, tenantId, projectId);
  const modules = reply?.data ?? [];
  if (!reply || (codes.length && !modules.length)) throw new Error('The module records have not arrived.');
  return modules;
};

/** The devices that fit the type for which the calling page was opened. */
export const loadValidDevice = ({ id, codes }: { id?: Id; codes?: string[] } = {}) => api.loadValidDevice(id, codes);
