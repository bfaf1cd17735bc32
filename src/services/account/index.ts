import type { Id } from '#/core/ids';

export * from './api';

/** The tenant travels with each request, so the server need not be told. */
export const setCurrentTenant = async (_tenantId?: Id): Promise<Record<string, never>> => ({});
