import type { Id } from '#/core/ids';

export * from './api';

/** Each request names the tenant in a header, so this sends nothing. */
export const setCurrentTenant = async (_tenantId?: Id): Promise<Record<string, never>> => ({});
