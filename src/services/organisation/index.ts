import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import * as api from './api';
import { getExternalEnterpriseDisabled, getMemberExternal } from './portals';

export * from './api';

interface DataScope {
  data: Organisation[];
  /** The user comes from outside the tenant. */
  external: boolean;
  /** The tenant does not admit such users to its enterprise level. */
  externalEnterpriseDisabled: boolean;
}

/** A newer build to offer to the user. */
interface UpdateOffer {
  downloadURL?: string;
  buildName?: string;
  buildVersion?: string;
  buildVersionNo?: string;
  updateDescription?: string;
}

const valueOr = async <T>(fallback: T, ask: () => Promise<T | undefined>): Promise<T> => {
  try {
    return (await ask()) ?? fallback;
  } catch (error) {
    logError('queryByDataScopeWithRoot', error);
    return fallback;
  }
};

/** The user's member id in the given tenant, which the user may be about to enter. */
const memberIn = (tenantId: Id): Id => {
  const memberships = storage.loadUserInfo()?.accountInfo?.userTenants;
  const membership = memberships?.find((one) => sameId(one.tenantId, tenantId)) ?? storage.tempTenantInfo?.value;
  return membership?.id ?? storage.getMemberId();
};

/** The organisations of a tenant, and whether the user may work in each. */
export const queryByDataScopeWithRoot = async (
  keywords?: string,
  types?: string,
  tenantId: Id = '0',
  projectId?: Id,
): Promise<DataScope> => {
  const tenant = sameId(tenantId || '0', '0') ? storage.getTenantId() : tenantId;
  const organisations = (await api.queryByDataScopeWithRoot(keywords, types, tenantId, { projectId }))?.data ?? [];
  const external = await valueOr(true, async () => (await getMemberExternal(memberIn(tenant), tenantId))?.data);
  const externalEnterpriseDisabled = await valueOr(
    false,
    async () => (await getExternalEnterpriseDisabled(tenantId))?.data?.data,
  );
  const hasEnterprise = storage.checkEnterprisePortal(tenant);
  const flags = { external, externalEnterpriseDisabled };
  if (external && hasEnterprise) return { data: organisations, ...flags };
  const isSelectable = ({ type }: Organisation) =>
    type === storage.project || (hasEnterprise && !externalEnterpriseDisabled);
  return { data: organisations.map((one) => ({ ...one, selectable: isSelectable(one) })), ...flags };
};

/** Returns a newer build, or null. Never fails: without a reply, there is nothing to offer. */
export const autoCheckVersion = async (
  apiKey?: string,
  appKey?: string,
  buildVersion?: number | string,
): Promise<UpdateOffer | null> => {
  const build = (await api.autoCheckVersion(apiKey, appKey, buildVersion)).data.data;
  if (!build?.buildHaveNewVersion) return null;
  const { downloadURL, buildName, buildVersion: version, buildVersionNo, buildUpdateDescription } = build;
  return { downloadURL, buildName, buildVersion: version, buildVersionNo, updateDescription: buildUpdateDescription };
};
