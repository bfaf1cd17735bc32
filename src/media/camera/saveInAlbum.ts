import { t } from '#/core/i18n';
import { saveToAlbum } from '#/platform/media/album';
import { Toast } from '#/widgets/overlay/Toast';
import { loadConfig } from '../localPhotoSettings';

/**
 * Saves a photo or video to the device's album and returns whether that worked. The toasts stay after the camera page
 * closes.
 */
export const saveInAlbum = async (path: string): Promise<boolean> => {
  Toast.loading(t('正在保存到相册...'), 0);
  try {
    await saveToAlbum(path, { album: 'wqv' });
    Toast.hide();
    return true;
  } catch (error) {
    Toast.info(`Save to camera roll error: ${(error as Error).message || 'unknown error'}`);
    return false;
  }
};

/** Saves a form's video to the album as well, if the page or the settings ask for it. */
export const saveVideo = async (path: string, wanted = false): Promise<void> => {
  if (wanted || (await loadConfig()).AutoSave2Local === true) await saveInAlbum(path);
};
