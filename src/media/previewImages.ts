import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { DirManager } from '#/offline/DirManager';
import { platformName } from '#/platform/client';
import { exists } from '#/platform/storage/files';
import { Toast } from '#/widgets/overlay/Toast';
import { storedFileUrl } from './files/storedFiles';

/** A photo or video of a record, as the server sends it. */
export interface StoredMedia {
  objectId?: string;
  url?: string;
  /** "image" if absent. */
  type?: string;
  videoUrl?: string;
  id?: string | number;
}

/** Opens the player for a video whose address is known. Android stores a copy of the video. */
export const previewVideo = ({ videoUrl = '', objectId }: StoredMedia, _index?: number): void =>
  storage.pushNext(null, 'VideoPlayPage', {
    videoUrl: { uri: videoUrl },
    isEdit: false,
    ...(platformName === 'android' ? { objectId } : {}),
  });

/** A video that was played before is also available without a network. */
const addressOf = async (objectId: string): Promise<string | undefined> => {
  const copy = new DirManager().getOriginVideoPathById(objectId);
  return (await exists(copy)) ? copy : storedFileUrl(objectId, 'playable');
};

/** Shows one of the files full screen: a video in the player, a photo in the viewer together with the other photos. */
export const previewImages = async (files: readonly StoredMedia[], index: number): Promise<void> => {
  const file = files[index];
  if (!file) return;
  if (file.type === 'video') {
    const videoUrl = file.videoUrl ?? (file.objectId && (await addressOf(file.objectId)));
    if (videoUrl) previewVideo({ ...file, videoUrl });
    else Toast.info(t('未能获取到视频链接，无法预览！'));
    return;
  }
  const photos = files.filter(({ type = 'image' }) => type === 'image');
  storage.pushNext(null, 'BigImageViewPage', {
    media: photos.map(({ url, objectId }) => ({ photo: url, objectId })),
    index: photos.indexOf(file),
  });
};
