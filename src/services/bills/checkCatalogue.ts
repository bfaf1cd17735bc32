import { type Id, sameId } from '#/core/ids';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { read } from '#/transport/ask';
import { query } from '#/transport/query';
import { RequestError } from '#/transport/request';

/** An entry of the check catalogue, which tenants with web forms use: a group, or an item to check. */
export interface CatalogueEntry {
  id: Id;
  type?: string;
  /** Missing for a group at the top. */
  parentId?: Id | null;
  /** The group of an item, and the names on the path to it. */
  catalogId?: Id;
  catalogName?: string;
  name?: string;
  tag?: string;
  guide?: string;
  /** Defaults for a problem that is found at this item. */
  defaultDegree?: string;
  defaultDescription?: string;
  defaultRectification?: string;
  defaultRectificationDate?: number | string;
  requirementName?: string;
  checkItemGuide?: string;
}

/** Whether the tenant keeps checks and new problems in a separate service. */
export const hasWebForms = (): boolean => Boolean(TenantCustomConfig.qualityCustomConfig().form.isH5);

/** Codes of the check catalogues. */
export const checkTypes = { quality: 'ZLJC', safety: 'AQJC' };

export const isGroup = ({ type }: CatalogueEntry): boolean => type === 'catalog';

/** The catalogues that were loaded last, by code. The user may be offline when the problem is submitted. */
const lastRead = new Map<string, CatalogueEntry[]>();

/** With a tag, only the checks for one type of building. The offline copy of a project contains those of all types. */
export const checkCataloguePath = (checkTypeCode: string, tag?: string): string =>
  `/tellan-check/standard/checkCatalogs/catalogItemTreeView?${query({ checkTypeCode, tag })}`;

/** Loads a check catalogue. Groups come before their entries. */
export const loadCheckCatalogue = async (checkTypeCode: string, tag?: string): Promise<CatalogueEntry[]> => {
  const path = checkCataloguePath(checkTypeCode, tag);
  const entries = (await read<{ data?: CatalogueEntry[] } | undefined>(path, {}, { kind: 'copyFirst' }))?.data ?? [];
  lastRead.set(checkTypeCode, entries);
  return entries;
};

/** The catalogue entry to which a problem belongs. */
export const findCheck = async (checkTypeCode: string, id?: Id): Promise<CatalogueEntry | undefined> => {
  if (!id) return undefined;
  const catalogue = await loadCheckCatalogue(checkTypeCode).catch((error) => {
    const known = lastRead.get(checkTypeCode);
    if (!known || (error instanceof RequestError && error.response)) throw error;
    return known;
  });
  return catalogue.find((entry) => sameId(entry.id, id));
};

/** The defaults of a bill for this entry. */
export const standardOf = (entry: CatalogueEntry) => ({
  flawLevel: entry.defaultDegree,
  description: entry.defaultDescription,
  rectificationDescription: entry.defaultRectification,
  lastRectificationDate: entry.defaultRectificationDate,
});
