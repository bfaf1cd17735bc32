import { getMimeType } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { openFile } from '#/platform/device/apps';
import { Toast } from '#/widgets/overlay/Toast';

/** Opens a file of this device in another app. The user chooses the app. */
export const openInOtherApp = (path: string, name: string): void => {
  openFile(path, getMimeType(name), name).catch((error) => {
    logError('opening a file', error);
    Toast.info(t('系统中没有可以打开此类型文件的应用'), 1);
  });
};
