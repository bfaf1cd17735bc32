import { t } from '#/core/i18n';
import { localIdsIn } from '#/services/uploads/localIds';
import { type FileTask, uploadFile } from './items/fileTask';
import { serverRequests } from './serverRequests';
import type { TaskQueue } from './TaskQueue';

/**
 * Uploads the files of this device that a text names, except those that the server has already, and names them as the
 * server does. `onFile` hears of each before its turn.
 */
export const storeLocalFiles = async (
  text: string,
  files: TaskQueue<FileTask>,
  onFile?: (index: number, total: number) => void,
): Promise<string> => {
  const { checkOwner } = serverRequests();
  const ids = localIdsIn(text);
  let stored = text;
  for (const [index, id] of ids.entries()) {
    onFile?.(index, ids.length);
    const file = files.findTask(id);
    if (!file) throw new Error(t('单据的附件已不在设备上，请删除单据后重新填写'));
    if (!file.objectId) {
      checkOwner();
      await uploadFile(file);
      await files.saveTask(file);
    }
    stored = stored.replaceAll(id, String(file.objectId));
  }
  checkOwner();
  return stored;
};
