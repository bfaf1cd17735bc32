/*
 * Wraps quality requests so that callers get plain data instead of whole replies, and prefers a
 * bill's local record to the server's. An export declared here takes precedence over the one of
 * the same name from `export * from './api'`, so importers of this module get the wrapped version,
 * while the code here reaches the plain one through `api`.
 */
import { t } from '#/core/i18n';
import { type Id, isLocalId } from '#/core/ids';
import { logError } from '#/core/log';
import { readSettings } from '#/core/readSettings';
import { storage } from '#/core/session';
import { recordOf } from '#/transport/ask';
import { reachesServer } from '#/transport/network/connection';
import { RequestError, requestJSON } from '#/transport/request';
import { UploadFilesUtil } from '#/transport/uploads';
import { type BillDetail, type BillTypeCode, billSlots, ofProject } from '../bills';
import * as api from './api';

export * from './api';

/** The bill with its history; good practice has none. */
export const getQualityInspectionDetail = async (
  projectId: Id,
  known: Id,
  type?: BillTypeCode,
): Promise<BillDetail | undefined> => {
  // The fail state is used up by this call: it is cleared before anything can throw, so the next
  // attempt may ask the server again.
  const failedLast = storage.getFailState();
  if (failedLast) storage.setFailState(false);
  const { id, detail } = await billSlots.localRecord('quality', known);
  // A local detail is returned even if the fail state was set. From here on, the requests use the
  // `id` from the slot, not `known`.
  if (detail) return detail;
  // The server does not know a bill that exists only on this device.
  if (failedLast || (isLocalId(id) && reachesServer())) throw new RequestError(t('暂无网络，请稍后重试'));
  if (type !== 'practice') return (await api.getQualityInspectionDetail(projectId, id))?.data;
  // A practice record is put into the shape of a bill with an empty history, so callers handle one
  // type.
  const reply = await api.getQualityPracticeDetail(projectId, id);
  return reply && { inspectionInfo: recordOf(reply.data), progressInfos: [] };
};

export const getInspectionCompanies = async (projectId: Id): Promise<api.InspectionCompany[]> =>
  (await api.getInspectionCompanies(projectId))?.data ?? [];

/**
 * The people who are usually named on a bill, according to the tenant's settings. Without settings, the form starts
 * empty.
 */
export const getProjectDefaultSettingPersons = async ({
  projectId,
  moduleCode = 'qualityInspection',
}: {
  projectId: Id;
  moduleCode?: string;
}) => {
  const path = `/statistic/${projectId}/InspectionAssociations/${moduleCode}`;
  try {
    const reply = await requestJSON<{ value?: string }>(path, { kind: 'copyFirst' });
    // A missing or empty value is read as `{}`. Text that is not JSON throws and ends in the
    // catch, with the same empty result as a failed request.
    return readSettings<object>(JSON.parse(reply?.data?.value || '{}'));
  } catch (error) {
    logError('default people of a bill', error);
    return {};
  }
};

/** Names that only callers outside this repository use. */
export const getQualityDefaultSettingPersons = getProjectDefaultSettingPersons;
export const getEditInspectionFileUrl = UploadFilesUtil.getUrlFilesByFiles;

export const getQualityFlawTrend = ofProject(api.getQualityFlawTrend);
export const getQualityFlawStatusDistribution = ofProject(api.getQualityFlawStatusDistribution);
export const getQualityFlawLevelDistribution = ofProject(api.getQualityFlawLevelDistribution);
export const getQualityConstructionCompanyDistribution = ofProject(api.getQualityConstructionCompanyDistribution);
export const getQualityTimelyCompletionRateDistribution = ofProject(api.getQualityTimelyCompletionRateDistribution);
