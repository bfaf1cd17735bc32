import { getMimeType } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { openFile } from '#/platform/device/apps';
import { copyFile, folders } from '#/platform/storage/files';
import { Toast } from '#/widgets/overlay/Toast';

/** The client keeps files under names of its own; other apps get to see the one that the user knows. */
const underOwnName = async (path: string, name: string): Promise<string> => {
  const own = name.replace(/[\\/]/g, '_');
  if (path.endsWith(`/${own}`)) return path;
  const copy = `${folders.temp}/opened/${own}`;
  await copyFile(path, copy);
  return copy;
};

/** Hands a file of this device to whichever app of the user can open it. */
export const openInOtherApp = (path: string, name: string): void => {
  const open = async () => openFile(await underOwnName(path, name), getMimeType(name));
  open().catch((error) => {
    logError('opening a file', error);
    Toast.info(t('系统中没有可以打开此类型文件的应用'), 1);
  });
};
