import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { queryByDataScopeWithRoot } from '#/services/organisation';
import { keepOrganisations } from '#/services/tenant';
import { renewReplies } from '#/transport/responseCache';
import { useRecord } from '#/widgets/lists/useRecord';

const held = (): Organisation[] | undefined => storage.orgData?.[storage.getTenantId()];

const load = async (): Promise<Organisation[]> => {
  const tenantId = storage.getTenantId();
  // Whoever sees a list already can wait for what is new in it.
  if (held()) renewReplies('/admin/depts/queryByDataScopeWithRoot');
  return keepOrganisations(tenantId, (await queryByDataScopeWithRoot('', 'PROJECT')).data);
};

/** The tenant's organisations, the root first: as the client knows them, and soon as the server does. */
export const useOrganisations = () => {
  const { record, ...state } = useRecord({ load, query: storage.getTenantId() });
  // Another page may have loaded them since.
  return { organisations: held() ?? record, ...state };
};
