import { isOfflineModal } from '../mode';
import { TaskManager } from '../tasks';
import { hasLocalFiles, type OfflineForm, saveCacheForm } from './saveForm';

/**
 * Keeps a form that cannot go to the server by itself: its project works offline, or it was begun there and names files
 * of this device. Nothing comes of any other form, which its page sends.
 */
export const queueForm = async (form: OfflineForm): Promise<Awaited<ReturnType<typeof saveCacheForm>> | undefined> => {
  const isOffline = isOfflineModal();
  if (!isOffline && !hasLocalFiles(form.body)) return undefined;
  const saved = await saveCacheForm(form);
  if (!isOffline && form.submitKey) await (await TaskManager.formDataTaskQueue()).startTask({ id: form.submitKey });
  return saved;
};
