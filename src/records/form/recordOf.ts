import { isOfflineModal } from '#/offline/mode';
import { isConnected } from '#/services/network/connectivity';
import { isUnanswered } from '#/services/transport/RequestError';
import type { RecordFormParams } from './useRecordForm';

/**
 * Loads the record that a form is about. One that waits in the queue has it along, and goes by that for as long as the
 * server can't be asked: the device by itself takes the waiting form for sent.
 */
export const recordOf = async <Detail>(
  load: () => Promise<Detail>,
  { reopened }: Pick<RecordFormParams, 'reopened'>,
): Promise<Detail> => {
  const about = reopened?.about as Detail | undefined;
  if (about && isOfflineModal()) return about;
  try {
    const record = await load();
    return about && !isConnected() ? about : record;
  } catch (error) {
    if (about && isUnanswered(error)) return about;
    throw error;
  }
};
