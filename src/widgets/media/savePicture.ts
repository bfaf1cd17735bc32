import { t } from '#/core/i18n';
import { type AlbumEntry, saveToAlbum } from '#/platform/media/album';
import { Toast } from '../overlay/Toast';

/** Saves a picture or video to the device's album and shows the result to the user. */
export const savePicture = async (source: string | undefined, entry?: AlbumEntry): Promise<void> => {
  if (!source) return;
  try {
    await saveToAlbum(source, entry);
    Toast.success(t('保存成功'), 1.5);
  } catch (error) {
    console.warn('保存图片失败', error instanceof Error ? error.message : error);
    Toast.fail(t('保存失败'), 1.5);
  }
};
