import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { RequestOptions } from './options';

export const TENANT_HEADER = 'X-PELTO-TENANT';

/** Whose records a request is about. */
export const tenantOf = ({ headers }: RequestOptions): string => {
  const own = headers?.[TENANT_HEADER];
  return own && own !== '0' ? own : storage.getTenantId();
};

/** Addresses a request to the given tenant; without one the pipeline adds the current tenant. */
export const forTenant = (tenantId?: Id | null): { headers?: Record<string, string> } =>
  tenantId && String(tenantId) !== '0' ? { headers: { [TENANT_HEADER]: String(tenantId) } } : {};
