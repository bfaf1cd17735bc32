import { t } from '#/core/i18n';
import { saveToAlbum } from '#/platform/media/album';
import { TransferFailed } from '#/platform/transfer';
import { Toast } from '#/widgets/overlay/Toast';

/** Downloads a video and saves it to the device's album. No other copy is kept. */
export const DownloadImage = async (url?: string): Promise<void> => {
  if (!url) return;
  Toast.loading(t('正在下载...'), 0);
  try {
    await saveToAlbum(url, { name: `${Date.now()}.mp4` });
    Toast.success(t('保存成功！'), 1.5);
  } catch (error) {
    console.warn('The video could not be saved', error);
    Toast.fail(error instanceof TransferFailed ? t('下载失败！') : t('保存到相册失败！'), 1.5);
  }
};
