import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import type { Organisation } from '#/core/records';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';

interface Legend {
  key?: string;
  order?: number;
  color?: string;
}

interface OrganisationData {
  BusinessCategoryCode?: string;
  extData?: Record<string, unknown>;
}

/** The settings that the server stores with an organisation as JSON text. Empty if the text cannot be parsed. */
export const organisationData = ({ extData, name }: Organisation): OrganisationData => {
  try {
    return JSON.parse(extData || '{}') ?? {};
  } catch (error) {
    logError(`extData of ${name}`, error);
    return {};
  }
};

/** Gives each project the order and colour from the tenant's legend, for example by its stage. */
export const sortOrgData = (list: Organisation[]): Organisation[] => {
  const { sortKey, legends } = TenantCustomConfig.commonCustomConfig().orgTree;
  if (!legends.enable) return list;
  const items: Legend[] = Array.isArray(legends.items) ? legends.items : [];
  return list.map((entry) => {
    if (entry.type !== storage.project) return entry;
    const value = organisationData(entry).extData?.[sortKey];
    const legend = value ? items.find(({ key }) => key === value) : undefined;
    return { ...entry, order: legend?.order ?? 0, color: legend?.color };
  });
};

/**
 * Stores a tenant's organisations for all pages. An unchanged list stays the same object, because a new one would
 * collapse the tree that the user has opened.
 */
export const storeOrganisations = (tenantId: Id, list: Organisation[]): Organisation[] => {
  const before = storage.orgData?.[tenantId];
  const sorted = sortOrgData(list);
  if (before && JSON.stringify(before) === JSON.stringify(sorted)) return before;
  storage.orgData = { ...storage.orgData, [tenantId]: sorted };
  return sorted;
};
