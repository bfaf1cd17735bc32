import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Portal } from '#/core/records';
import { storage } from '#/core/session';
import { getTenantPortals } from '../api/portals';

export const hasNewHome = (portals: Portal[]): boolean =>
  portals.some(({ type, platform }) => type === 'ALL' && platform === 'MOBILEV2');

/** Asks for the tenant's portals, which tell the home that it has, and remembers both. */
export const loadPortals = async (tenantId: Id): Promise<Portal[]> => {
  const reply = await getTenantPortals(tenantId);
  const portals = reply && (reply.data ?? []);
  if (!Array.isArray(portals)) throw new Error(t('获取企业权限失败'));
  storage.savePortals(portals, tenantId);
  return portals;
};
