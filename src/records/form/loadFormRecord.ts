import { toQcStateShow } from '#/core/constants';
import type { Id } from '#/core/ids';
import { loadData } from '#/platform/storage/interruptedForm';
import { worksOffline } from '#/transport/network/connection';
import { isConnected } from '#/transport/network/connectivity';
import { isUnanswered } from '#/transport/RequestError';
import type { RecordFormParams } from './useRecordForm';

const interruptedForm = async ({ isRecover, keptForm }: RecordFormParams) =>
  isRecover && keptForm ? loadData(keptForm) : undefined;

/** The record for which an interrupted form was opened, as it was then. */
export const interruptedRecord = async <Detail>(params: RecordFormParams): Promise<Detail | undefined> =>
  (await interruptedForm(params))?.about as Detail | undefined;

/**
 * Loads the record of a form. A queued form contains a copy of its record, which is used while the server can't be
 * reached: the device's own data already contain the queued change. So does an interrupted form, because after a
 * restart the device may not have the record.
 */
export const loadFormRecord = async <Detail>(
  load: () => Promise<Detail>,
  params: RecordFormParams,
): Promise<Detail> => {
  const { reopened } = params;
  const about = reopened?.about as Detail | undefined;
  if (about && worksOffline()) return about;
  try {
    const record = await load();
    const isAhead = !isConnected() || ['待同步', '同步失败'].includes(toQcStateShow(Object(record).inspectionInfo));
    return about && isAhead ? about : record;
  } catch (error) {
    const copy = isUnanswered(error) && (about ?? (await interruptedRecord<Detail>(params)));
    if (copy) return copy;
    throw error;
  }
};

/** The id of the record that an interrupted form had already created before further changes. */
export const createdRecordId = async (params: RecordFormParams): Promise<Id | undefined> =>
  ((await interruptedForm(params))?.formData.id as Id | null | undefined) ?? undefined;
