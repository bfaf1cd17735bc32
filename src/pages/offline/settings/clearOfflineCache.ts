import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { clearDownloads } from '#/offline/clearCache';
import { worksOffline } from '#/transport/network/connection';
import { Toast } from '#/widgets/overlay/Toast';

/** In offline mode the data is in use and cannot be deleted. Returns true in that case, and tells the user. */
export const refuseToClear = (): boolean => {
  const refused = worksOffline();
  if (refused) Toast.info(t('离线模式不支持清理'));
  return refused;
};

/** Deletes basic data and to-dos, and shows the result. Unsent forms, drawings and models are kept. */
export const clearOfflineCache = async (): Promise<boolean> => {
  Toast.loading(t('清理中...'), 30);
  try {
    await clearDownloads();
  } catch (error) {
    logError('offline cache', error);
    Toast.fail(t('清理失败'));
    return false;
  }
  Toast.success(t('清理完成'));
  return true;
};
