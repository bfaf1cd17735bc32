import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { MediaFile } from '#/media/files/mediaFile';
import { mediaShortcuts } from '#/media/shortcuts';
import { type AppFile, OfflineManager2 } from '#/offline/fileTasks';
import { emit } from '#/platform/events';
import { WaterMarkManager } from '#/services/photoWatermark';
import { Toast } from '#/widgets/overlay/Toast';
import { ALBUM_CHANGED, albumFiles } from './ownAlbum';

const usualMark = {
  watermarkSetting: { opened: true },
  watermarkContentSetting: ['project_name', 'shoot_time', 'shoot_user'].map((code) => ({ code, opened: true })),
};

const store = async (files: MediaFile[]): Promise<void> => {
  const taken = files.map(({ path = '', name = '', length }): AppFile => ({ path, name, length, ctime: Date.now() }));
  await OfflineManager2.saveAppFiles(taken, albumFiles.moduleCode, albumFiles.fileSource);
};

/** Opens the camera, which stays open and puts each photo into the client's own album. */
export const takePhotos = (fromAppGallery = false): void => {
  const settings = WaterMarkManager.getLocalWatermarkSettingInfo('app_photo_album');
  const keep = async (files: MediaFile[], ok: boolean) => {
    if (!ok) return;
    try {
      await store(files);
      emit(ALBUM_CHANGED);
    } catch (error) {
      logError('a photo for the album', error);
      Toast.fail(t('保存文件出错。'));
    }
  };
  mediaShortcuts.takePhotoNew(keep, {
    watermark: true,
    watermarkSetting: settings.watermarkSetting ? settings : usualMark,
    // Who takes many photos wants the next one, and not to draw on each.
    needEdit: false,
    needSave: false,
    continuousShooting: true,
    isAppGallery: true,
    fromAppGallery,
  });
};
