import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { recordOf } from '#/transport/ask';
import { reachesServer } from '#/transport/network/connection';
import { type JsonReply, RequestError } from '#/transport/request';
import { type BillDetail, type BillTypeCode, billSlots, type HazardItem, ofProject } from '../bills';
import { hasWebForms } from '../bills/checkCatalogue';
import { loadCatalogueHazards, loadCatalogueHazardTypes } from '../bills/hazardCatalogue';
import { loadSafetyLurkingPerilTypeDict } from '../dictionaries';
import { getProjectDefaultSettingPersons } from '../quality';
import * as api from './api';

export * from './api';

/** The bill with its history; good practice has none. */
export const getSafetyInspectionDetail = async (
  projectId: Id,
  known: Id,
  type?: BillTypeCode,
): Promise<JsonReply<BillDetail> | undefined> => {
  const { id, detail } = await billSlots.localRecord('safety', known);
  if (detail) return { data: detail };
  // The server does not know a bill that exists only on this device. Other ids with a "_" are refused here, too.
  if (String(id).includes('_') && reachesServer()) throw new RequestError(t('暂无网络，请稍后重试'));
  if (type !== 'practice') return api.getSafetyInspectionDetail(projectId, id);
  const reply = await api.getSafetyPracticeDetail(projectId, id);
  return reply && { ...reply, data: { inspectionInfo: recordOf(reply.data), progressInfos: [] } };
};

export const getSafetyInspectionCompanies = async (projectId: Id) =>
  (await api.getSafetyInspectionCompanies(projectId))?.data ?? [];

/** The check catalogue contains only the safety items, not those of patrols with a service of their own. */
const isInCatalogue = (service?: string) => !service && hasWebForms();

export const getSafetyLurkingPerilItems = async (service?: string): Promise<JsonReply<HazardItem[]> | undefined> =>
  isInCatalogue(service) ? { data: await loadCatalogueHazards() } : api.getSafetyLurkingPerilItems(service);

export const getSafetyLurkingPerilItem = async (id: Id, service?: string) =>
  isInCatalogue(service)
    ? (await loadCatalogueHazards()).find((item) => sameId(item.id, id))
    : (await api.getSafetyLurkingPerilItem(id, service))?.data;

/** The current catalogue entries of the items that a bill names. */
export const getSafetyLurkingPerilItemBatch = (items: readonly Partial<HazardItem>[] = [], service?: string) =>
  Promise.all(items.flatMap(({ id }) => (id ? [getSafetyLurkingPerilItem(id, service)] : [])));

export const getSafetyType = async (dictionary?: string) =>
  hasWebForms() ? { data: await loadCatalogueHazardTypes() } : loadSafetyLurkingPerilTypeDict(dictionary);

/** The areas of every site. The names are stored in bills, so they are not translated here. */
export const siteAreas = [
  { code: 'Tellan_Safety_Address_Job', name: '施工现场' },
  { code: 'Tellan_Safety_Address_Living', name: '工人生活区' },
  { code: 'Tellan_Safety_Address_Office', name: '办公区' },
];

/** Names that only callers outside this repository use. */
export const getSafetyLocation = async () => ({ data: siteAreas });
export const getSafetyDefaultSettingPersons = getProjectDefaultSettingPersons;

export const getSafetyLurkingPerilTrend = ofProject(api.getSafetyLurkingPerilTrend);
export const getSafetyLurkingPerilTypeDistribution = ofProject(api.getSafetyLurkingPerilTypeDistribution);
export const getSafetyLurkingPerilStatusDistribution = ofProject(api.getSafetyLurkingPerilStatusDistribution);
export const getSafetyConstructionCompanyDistribution = ofProject(api.getSafetyConstructionCompanyDistribution);
export const getSafetyTimelyCompletionRateDistribution = ofProject(api.getSafetyTimelyCompletionRateDistribution);
