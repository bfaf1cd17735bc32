import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { headerOf, type RequestOptions } from './options';

export const TENANT_HEADER = 'X-PELTO-TENANT';

/** Returns the tenant whose records the request concerns. */
export const tenantOf = (options: RequestOptions): string => {
  const own = headerOf(options, TENANT_HEADER);
  return own && own !== '0' ? own : storage.getTenantId();
};

/** Sends a request for the given tenant. Without one, the current tenant is used. */
export const forTenant = (tenantId?: Id | null): { headers?: Record<string, string> } =>
  tenantId && String(tenantId) !== '0' ? { headers: { [TENANT_HEADER]: String(tenantId) } } : {};
