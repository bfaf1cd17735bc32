import { t } from '#/core/i18n';
import { saveToAlbum } from '#/platform/media/album';
import { Toast } from '#/widgets/overlay/Toast';
import { loadConfig } from '../localPhotoSettings';

/** Saves a photo or video into the device's album and says whether that worked. The toasts outlive the camera page. */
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

/** The same for a video that a form gets, if the page or the settings ask for it. */
export const saveVideo = async (path: string, wanted = false): Promise<void> => {
  if (wanted || (await loadConfig()).AutoSave2Local === true) await saveInAlbum(path);
};
