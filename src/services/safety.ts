/*
 * Wraps safety requests for callers: companies and hazard items are reduced to their data, and
 * statistics are bound to the current project. The detail of a bill keeps its whole reply. Exports
 * declared here take precedence over those of the same name from `export * from './api/safety'`.
 */
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import * as api from './api/safety';
import type { BillDetail, BillTypeCode, HazardItem, StatsQuery } from './bills';
import { dictQueryFlatJson } from './dictionaries';
import { type JsonReply, RequestError } from './request';

export * from './api/safety';

/** The bill with its history; good practice has none. */
export const getSafetyInspectionDetail = async (
  projectId: Id,
  id: Id,
  type?: BillTypeCode,
): Promise<JsonReply<BillDetail> | undefined> => {
  // A bill that the device alone knows has no detail on the server.
  if (String(id).includes('_')) throw new RequestError(t('网络未连接'));
  if (type !== 'practice') return api.getSafetyInspectionDetail(projectId, id);
  const reply = await api.getSafetyPracticeDetail(projectId, id);
  // Only `data` is replaced, so the reply's other fields survive. The practice record becomes
  // `inspectionInfo` with an empty history, the same shape as other bills have. A missing reply is
  // passed on as it is.
  return reply && { ...reply, data: { inspectionInfo: reply.data, progressInfos: [] } };
};

export const getSafetyInspectionCompanies = async (projectId: Id) =>
  (await api.getSafetyInspectionCompanies(projectId))?.data ?? [];

/**
 * If `service` is left out, the undefined value lets the default address of the wrapped function
 * apply.
 */
export const getSafetyLurkingPerilItem = async (id: Id, service?: string) =>
  (await api.getSafetyLurkingPerilItem(id, service))?.data;

/** What the catalogue says now of items that a bill names. */
export const getSafetyLurkingPerilItemBatch = (items: readonly Partial<HazardItem>[] = [], service?: string) =>
  Promise.all(items.flatMap(({ id }) => (id ? [getSafetyLurkingPerilItem(id, service)] : [])));

export const getSafetyType = (dictionary = 'SafetyLurkingPerilTypeDict') => dictQueryFlatJson(dictionary);

/** The statistics of the current project. */
const ofProject =
  <T>(load: (projectId: Id, values: StatsQuery) => T) =>
  (values: StatsQuery) =>
    load(storage.loadProject(), values);

/**
 * The project is read from storage at each call, not when the module loads, so these functions
 * follow a change of project.
 */
export const getSafetyLurkingPerilTrend = ofProject(api.getSafetyLurkingPerilTrend);
export const getSafetyLurkingPerilTypeDistribution = ofProject(api.getSafetyLurkingPerilTypeDistribution);
export const getSafetyLurkingPerilStatusDistribution = ofProject(api.getSafetyLurkingPerilStatusDistribution);
export const getSafetyConstructionCompanyDistribution = ofProject(api.getSafetyConstructionCompanyDistribution);
export const getSafetyTimelyCompletionRateDistribution = ofProject(api.getSafetyTimelyCompletionRateDistribution);
