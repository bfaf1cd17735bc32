import type { Id } from '#/core/ids';
import { query } from '../query';
import { requestJSON } from '../request';
import type { InspectionCompany } from './quality';

const get = <T>(path: string, online = false) =>
  requestJSON<T>(path, { method: 'GET', useCache: true, isBasicData: true, online });

export const getSafetyInspectionCompanies = (projectId: Id) =>
  get<InspectionCompany[]>(`/safety/${projectId}/inspectionCompanies`, true);

/** What is to be checked for hazards; patrols of other kinds have a service of their own. */
export const getSafetyLurkingPerilItems = <Item>(service = '/safety/safetyLurkingPerilItems/tree') =>
  get<Item[]>(service, true);

export interface CheckCatalogueEntry {
  id: Id;
  name: string;
  parentId?: Id | null;
  type?: string;
}

/** The catalogue of checks that tenants with web forms keep. */
export const getCheckCatalogue = (checkTypeCode: string) =>
  get<CheckCatalogueEntry[]>(`/tellan-check/standard/checkCatalogs/catalogItemTreeView?${query({ checkTypeCode })}`);
