import { getMimeType } from '#/core/fileTypes';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { openFile } from '#/platform/device/apps';
import { folders, pathOf } from '#/platform/storage/files';
import { requestFile } from '#/transport/request';
import { Toast } from '#/widgets/overlay/Toast';

/** Downloads a file that a web page offers, and lets the user choose where it goes. */
export const saveOffered = async (url: string): Promise<void> => {
  Toast.loading(t('正在下载'), 0);
  try {
    const { pathname } = new URL(url);
    const name = pathOf(`file://${pathname}`).replace(/.*\//s, '') || 'file';
    const path = `${folders.temp}/offered/${name}`;
    await requestFile(url, { method: 'GET' }, '', path);
    Toast.hide();
    await openFile(path, getMimeType(name));
  } catch (error) {
    logError('a file of a web page', error);
    Toast.fail(t('下载失败'));
  }
};
