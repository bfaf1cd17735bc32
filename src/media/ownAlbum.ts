import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type AppFile, fileEngine, OfflineManager2 } from '#/offline/fileTasks';
import { emit, ownTopic } from '#/platform/events';
import { Toast } from '#/widgets/overlay/Toast';
import type { MediaFile } from './files/mediaFile';

/** Module and source under which the device stores the photos of the client's own album. */
export const albumFiles = { moduleCode: 'Tellan_Local_Photo', fileSource: 'local' } as const;

/** Published when a photo was added to the album, wherever the camera was opened. */
export const ALBUM_CHANGED = ownTopic('albumChanged');

/**
 * Adds photos to the album of a project, by default of the current one. Returns false, after telling the user, if they
 * could not be stored.
 */
export const keepInAlbum = async (photos: readonly MediaFile[], project = fileEngine()): Promise<boolean> => {
  const files = photos.map(({ path = '', name = '', length }): AppFile => ({ path, name, length, ctime: Date.now() }));
  try {
    await OfflineManager2.saveAppFiles(files, albumFiles.moduleCode, albumFiles.fileSource, project);
    emit(ALBUM_CHANGED);
    return true;
  } catch (error) {
    logError('photos for the album', error);
    Toast.fail(t('保存文件出错。'));
    return false;
  }
};
