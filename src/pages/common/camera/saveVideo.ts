import { t } from '#/core/i18n';
import { saveToAlbum } from '#/platform/album';
import { Toast } from '#/widgets/Toast';
import { loadConfig } from '../media/localPhotoSettings';

/** Saves a video into the device's album if the page or the settings ask for it. Its toasts outlive the camera page. */
export const saveVideo = async (path: string, wanted = false): Promise<void> => {
  if (!wanted && (await loadConfig()).AutoSave2Local !== true) return;
  Toast.loading(t('正在保存到相册...'), 0);
  try {
    await saveToAlbum(path, { album: 'wqv' });
    Toast.hide();
  } catch (error) {
    Toast.info(`Save to camera roll error: ${(error as Error).message || 'unknown error'}`);
  }
};
