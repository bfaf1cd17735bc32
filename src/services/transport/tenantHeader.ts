import type { Id } from '#/core/ids';

export const TENANT_HEADER = 'X-PELTO-TENANT';

/** Addresses a request to the given tenant; without one the pipeline adds the current tenant. */
export const forTenant = (tenantId?: Id | null): { headers?: Record<string, string> } =>
  tenantId && String(tenantId) !== '0' ? { headers: { [TENANT_HEADER]: String(tenantId) } } : {};
