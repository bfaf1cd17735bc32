import { keepInAlbum } from '#/media/ownAlbum';
import { mediaShortcuts } from '#/media/shortcuts';
import { fileEngine } from '#/offline/fileTasks';
import { WaterMarkManager } from '#/services/photoWatermark';

const usualMark = {
  watermarkSetting: { opened: true },
  watermarkContentSetting: ['project_name', 'shoot_time', 'shoot_user'].map((code) => ({ code, opened: true })),
};

/** Opens the camera, which stays open and saves each photo to the client's own album. */
export const takePhotos = (fromAppGallery = false): void => {
  const settings = WaterMarkManager.getLocalWatermarkSettingInfo('app_photo_album');
  // A photo gets its watermark first. Meanwhile the user may open a message about another project.
  const project = fileEngine();
  mediaShortcuts.takePhotoNew((photos, ok) => ok && void keepInAlbum(photos, project), {
    watermark: true,
    watermarkSetting: settings.watermarkSetting ? settings : usualMark,
    // Don't open the editor after each photo, so that the user can take the next one at once.
    needEdit: false,
    needSave: false,
    continuousShooting: true,
    isAppGallery: true,
    fromAppGallery,
  });
};
