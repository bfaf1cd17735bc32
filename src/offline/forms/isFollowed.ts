import { isWebClient } from '#/platform/client';
import { isNoticed, type Notice } from '#/services/bills/notices';
import { isSent, TaskManager } from '../projectQueues';

/** Whether something has followed from a record already, of which the server has not heard yet. */
export const isFollowed = async (fits: (notice: Notice) => boolean): Promise<boolean> => {
  if (isNoticed(fits)) return true;
  if (isWebClient()) return false;
  const { taskItems } = await TaskManager.formDataTaskQueue();
  return taskItems.some((form) => !isSent(form) && Boolean(form.notice && fits(form.notice)));
};
