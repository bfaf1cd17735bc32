import { type Id, sameId } from '#/core/ids';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { query } from '#/transport/query';
import { RequestError, requestJSON, requireData } from '#/transport/request';

/** An entry of the catalogue of checks that tenants with web forms keep: a group, or something to check. */
export interface CatalogueEntry {
  id: Id;
  type?: string;
  /** None for a group at the top. */
  parentId?: Id | null;
  /** The group of an item, and the names down to it. */
  catalogId?: Id;
  catalogName?: string;
  name?: string;
  tag?: string;
  guide?: string;
  /** What a problem found there starts from. */
  defaultDegree?: string;
  defaultDescription?: string;
  defaultRectification?: string;
  defaultRectificationDate?: number | string;
  requirementName?: string;
  checkItemGuide?: string;
}

/** Whether the tenant keeps checks and new problems in a service of their own. */
export const hasWebForms = (): boolean => Boolean(TenantCustomConfig.qualityCustomConfig().form.isH5);

/** Whose checks a catalogue holds. */
export const checkTypes = { quality: 'ZLJC', safety: 'AQJC' };

export const isGroup = ({ type }: CatalogueEntry): boolean => type === 'catalog';

/** The checks that were read last, by their kind: whoever writes a problem may be without a network by then. */
const lastRead = new Map<string, CatalogueEntry[]>();

/** With a tag those for one kind of building; a project takes the checks of all along. */
export const checkCataloguePath = (checkTypeCode: string, tag?: string): string =>
  `/tellan-check/standard/checkCatalogs/catalogItemTreeView?${query({ checkTypeCode, tag })}`;

/** The checks of one kind, groups before what they hold. */
export const loadCheckCatalogue = async (checkTypeCode: string, tag?: string): Promise<CatalogueEntry[]> => {
  const reply = await requestJSON<{ data?: CatalogueEntry[] }>(checkCataloguePath(checkTypeCode, tag), {
    method: 'GET',
    useCache: true,
    isBasicData: true,
  });
  const entries = requireData(reply)?.data ?? [];
  lastRead.set(checkTypeCode, entries);
  return entries;
};

/** The entry about which a problem was written. */
export const findCheck = async (checkTypeCode: string, id?: Id): Promise<CatalogueEntry | undefined> => {
  if (!id) return undefined;
  const catalogue = await loadCheckCatalogue(checkTypeCode).catch((error) => {
    const known = lastRead.get(checkTypeCode);
    if (!known || (error instanceof RequestError && error.response)) throw error;
    return known;
  });
  return catalogue.find((entry) => sameId(entry.id, id));
};

/** What a bill for the entry starts from. */
export const standardOf = (entry: CatalogueEntry) => ({
  flawLevel: entry.defaultDegree,
  description: entry.defaultDescription,
  rectificationDescription: entry.defaultRectification,
  lastRectificationDate: entry.defaultRectificationDate,
});
