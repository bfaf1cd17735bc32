import { toQcStateShow } from '#/core/constants';
import type { Id } from '#/core/ids';
import { loadData } from '#/platform/storage/interruptedForm';
import { worksOffline } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import { isUnanswered } from '#/transport/RequestError';
import type { RecordFormParams } from './useRecordForm';

/**
 * Loads the record of a form. A queued form contains a copy of its record, which is used while the server can't be
 * reached: the device's own data already contain the queued change.
 */
export const loadFormRecord = async <Detail>(
  load: () => Promise<Detail>,
  { reopened }: Pick<RecordFormParams, 'reopened'>,
): Promise<Detail> => {
  const about = reopened?.about as Detail | undefined;
  if (about && worksOffline()) return about;
  try {
    const record = await load();
    const isAhead = !isConnected() || ['待同步', '同步失败'].includes(toQcStateShow(Object(record).inspectionInfo));
    return about && isAhead ? about : record;
  } catch (error) {
    if (about && isUnanswered(error)) return about;
    throw error;
  }
};

/** The id of the record that an interrupted form had already created before further changes. */
export const createdRecordId = async ({ isRecover, keptForm }: RecordFormParams): Promise<Id | undefined> => {
  const kept = isRecover && keptForm ? await loadData(keptForm) : undefined;
  return (kept?.formData.id as Id | null | undefined) ?? undefined;
};
