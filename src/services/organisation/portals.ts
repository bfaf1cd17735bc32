import type { Id } from '#/core/ids';
import type { Portal } from '#/core/records';
import { requestJSON } from '#/transport/request';
import { forTenant } from '#/transport/tenantHeader';

/** The portals that a tenant offers the user. */
export const getTenantPortals = (tenantId: Id) => requestJSON<Portal[]>('/app/portals', forTenant(tenantId));

/** Whether a member comes from outside the tenant. */
export const getMemberExternal = (memberId: Id, tenantId: Id) =>
  requestJSON<boolean>(`/admin/depts/members/userId/${memberId}/external`, forTenant(tenantId));

/** Whether the tenant excludes outside members from its enterprise level. */
export const getExternalEnterpriseDisabled = (tenantId: Id) =>
  requestJSON<{ data?: boolean }>('/basis/sysconfig/configs/external.enterprise.disabled', {
    ...forTenant(tenantId),
  });
