import { isOfflineModal } from '../mode';
import { isSent, projectQueues } from '../tasks';
import { type OfflineForm, saveCacheForm } from './saveForm';

/** Keeps a form whose project works offline. Nothing comes of any other form, which its page sends. */
export const queueForm = async (form: OfflineForm): Promise<Awaited<ReturnType<typeof saveCacheForm>> | undefined> => {
  if (isOfflineModal()) return saveCacheForm(form);
  // The client may have ended between queueing the form and forgetting it: what waits would bring back older words.
  const earlier = form.submitKey && projectQueues().formDataTask.findTask(form.submitKey);
  if (earlier && !isSent(earlier)) await saveCacheForm(form);
  return undefined;
};
