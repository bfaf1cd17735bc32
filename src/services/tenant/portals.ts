/*
 * Loads a tenant's portals and decides by them whether it has the newer home page.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { Portal } from '#/core/records';
import { storage } from '#/core/session';
import { reachesServer } from '#/transport/network/connection';
import { isUnanswered } from '#/transport/RequestError';
import { getTenantPortals } from '../organisation/portals';

export const hasNewHome = (portals: Portal[]): boolean =>
  portals.some(({ type, platform }) => type === 'ALL' && platform === 'MOBILEV2');

/** The tenant's portals, which determine its home page. Without a network, those of the last visit. */
export const loadPortals = async (tenantId: Id): Promise<Portal[]> => {
  const reply = await getTenantPortals(tenantId).catch((error: unknown) => {
    if (!isUnanswered(error)) throw error;
  });
  // A reply without data counts as an empty list. If there is no reply, false or a missing stored
  // list fails the check below, and nothing is saved.
  const portals = reply ? (reply.data ?? []) : !reachesServer() && storage.loadPortals(tenantId);
  if (!Array.isArray(portals)) throw new Error(t('获取企业权限失败'));
  storage.savePortals(portals, tenantId);
  return portals;
};
