import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { queryByDataScopeWithRoot } from '#/services/organisation';
import { sortOrgData } from '#/services/tenant';
import { useRecord } from '#/widgets/lists/useRecord';

const held = (): Organisation[] | undefined => storage.orgData?.[storage.loadLastTenant()];

/** An unchanged list stays the same record: a new one would close what the user has opened of its tree. */
const load = async (): Promise<Organisation[]> => {
  const tenantId = storage.loadLastTenant();
  const list = sortOrgData((await queryByDataScopeWithRoot('', 'PROJECT')).data);
  const before = storage.orgData?.[tenantId];
  if (before && JSON.stringify(before) === JSON.stringify(list)) return before;
  storage.orgData = { ...storage.orgData, [tenantId]: list };
  return list;
};

/** The tenant's organisations, the root first: as the client knows them, and soon as the server does. */
export const useOrganisations = () => {
  const { record, ...state } = useRecord({ load, query: storage.loadLastTenant() });
  return { organisations: record ?? held(), ...state };
};
