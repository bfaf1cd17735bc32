import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { UserError } from '#/core/UserError';
import { localIdsIn } from '#/transport/localIds';
import { RequestError } from '#/transport/request';
import { type FileTask, uploadFile } from './items/fileTask';
import { serverRequests } from './serverRequests';
import type { TaskQueue } from './TaskQueue';

/** The server's message, or that there is no network. Other errors, such as broken JSON, would not help the user. */
const reasonOf = (error: unknown): string => {
  if (error instanceof RequestError) return error.message;
  return error instanceof Error && error.cause ? reasonOf(error.cause) : t('上传文件失败');
};

/**
 * Uploads the files of this device that a text refers to, except those that the server has already, and replaces their
 * local ids by the server's. `onFile` is called before each file.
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
    if (!file) throw new UserError(t('单据的附件已不在设备上，请删除单据后重新填写'));
    if (!file.objectId) {
      checkOwner();
      await uploadFile(file).catch((error) => {
        throw new UserError(reasonOf(error), { cause: error });
      });
      // On a full device this fails, but only sending makes room. After a restart the file would be uploaded again.
      await files.saveTask(file).catch((error) => logError('uploaded file', error));
    }
    stored = stored.replaceAll(id, String(file.objectId));
  }
  checkOwner();
  return stored;
};
