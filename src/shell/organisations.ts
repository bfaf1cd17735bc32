import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { queryByDataScopeWithRoot } from '#/services/organisation';
import { storeOrganisations } from '#/services/tenant';
import { presentUser } from '#/services/tenant/place';
import { markRepliesStale } from '#/transport/responseCache';
import { useRecord } from '#/widgets/lists/useRecord';

const currentOrganisations = (): Organisation[] | undefined => storage.orgData?.[storage.getTenantId()];

const load = async (): Promise<Organisation[]> => {
  const tenantId = storage.getTenantId();
  // If a list is already shown, the user can wait for a fresh reply instead of a stored one.
  if (currentOrganisations()) markRepliesStale('/admin/depts/queryByDataScopeWithRoot');
  const user = presentUser();
  const { data } = await queryByDataScopeWithRoot('', 'PROJECT');
  user.check();
  return storeOrganisations(tenantId, data);
};

/** The tenant's organisations, the root first. The known ones are shown until the server has replied. */
export const useOrganisations = () => {
  const { record, ...state } = useRecord({ load, query: storage.getTenantId() });
  // Another page may have loaded them since.
  return { organisations: currentOrganisations() ?? record, ...state };
};
