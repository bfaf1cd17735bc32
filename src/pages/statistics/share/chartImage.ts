import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { saveToAlbum } from '#/platform/media/album';
import { sharePicture } from '#/platform/share';
import { folders, unlink, writeFile } from '#/platform/storage/files';
import { Toast } from '#/widgets/overlay/Toast';

const title = '看板统计分析';

/** Writes the picture, given as a data URL, to a file in the client's cache. */
async function saveChartImage(image: string): Promise<string> {
  const path = `${folders.caches}/bimcache/statistics/${title}${Date.now()}.png`;
  await writeFile(path, image.slice(image.indexOf(',') + 1), 'base64');
  return path;
}

/** Saves the picture in the album. Browsers download it. */
export async function saveChart(image: string): Promise<void> {
  try {
    const path = await saveChartImage(image);
    await saveToAlbum(path);
    await unlink(path);
    Toast.success(t('已保存至相册'));
  } catch (error) {
    logError('a chart for the album', error);
    Toast.fail(t('保存至相册失败'));
  }
}

export async function sendChart(way: 'wechat' | 'qq', image: string): Promise<void> {
  try {
    await sharePicture(way, await saveChartImage(image), title);
  } catch (error) {
    logError('a chart for others', error);
    Toast.fail(t('分享图片失败'));
  }
}
