import { isWebClient } from '#/platform/client';
import { hasWaitingNotice, type Notice } from '#/services/bills/notices';
import { isSent, TaskManager } from '../projectQueues';

/** Whether another record has already followed from this one, which the server does not know yet. */
export const hasWaitingFollowUp = async (fits: (notice: Notice) => boolean): Promise<boolean> => {
  if (hasWaitingNotice(fits)) return true;
  if (isWebClient()) return false;
  const { taskItems } = await TaskManager.formDataTaskQueue();
  return taskItems.some((form) => !isSent(form) && Boolean(form.notice && fits(form.notice)));
};
