import { dayFromToday } from '#/core/days';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { albumFiles } from '#/media/ownAlbum';
import { OfflineManager2, parseExtData, type StoredFile } from '#/offline/fileTasks';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { getAlbumPhotos } from '#/services/documents/storedFiles';
import { Toast } from '#/widgets/overlay/Toast';
import type { AlbumPhoto } from './photos';
import type { PhotoSource } from './source';

/** A photo that was taken with the client. */
export interface OwnPhoto extends AlbumPhoto {
  file: StoredFile;
  /** The file's id in the object storage. */
  objectId?: string;
  /** The photo is in the project's album, so the device doesn't have to keep it. */
  isInCloud: boolean;
}

const address = async ({ file }: OwnPhoto) => file.url ?? '';

export const ownAlbum: PhotoSource<OwnPhoto> = {
  name: 'appGallery',
  thumbnail: address,
  address,
  path: ({ file }) => OfflineManager2.filePath(file),
};

const photoOf = (file: StoredFile): OwnPhoto => {
  const { fileData, cloudId } = parseExtData(file.extData) as { fileData?: { objectId?: string }; cloudId?: unknown };
  const { id, name, length, ctime } = file;
  return {
    file,
    id,
    name,
    length: Number(length),
    time: Number(ctime),
    objectId: fileData?.objectId,
    isInCloud: Boolean(cloudId),
  };
};

const limitDay = () => TenantCustomConfig.localPhotoCustomConfig().config.limitDay || 90;

export const deletePhotos = async (photos: readonly OwnPhoto[]): Promise<void> => {
  for (const { file } of photos) {
    const { userKey, fileSource } = file;
    // Otherwise the upload would wait for a photo that no longer exists.
    await OfflineManager2.deleteTasks({ userKey, fileSource });
    await OfflineManager2.removeFiles([file]);
  }
};

/**
 * The photos of the current user and project, newest first. Deletes photos that are older than the album's limit, but
 * never one that is only on this device.
 */
export const loadOwnPhotos = async (): Promise<OwnPhoto[]> => {
  const { data } = await OfflineManager2.queryFiles({ ...albumFiles, needFilePath: true, allowUrlNull: false });
  const photos = data.map(photoOf).sort((a, b) => b.time - a.time);
  const end = dayFromToday(1 - limitDay()).getTime();
  const isOver = ({ time, isInCloud }: OwnPhoto) => isInCloud && time > 0 && time <= end;
  try {
    await deletePhotos(photos.filter(isOver));
  } catch (error) {
    logError('photos that are out of date', error);
    Toast.info(`${t('自动删除失败，')}${(error as Error).message || t('未知错误')}`);
  }
  return photos.filter((photo) => !isOver(photo));
};

const gallery = 'STD_Field_Tellan_Gallery_For_Mobile';

/** The photos that the user can upload because the project's album lacks them. Throws if that can't be determined. */
export const findUnsent = async (photos: readonly OwnPhoto[]): Promise<OwnPhoto[]> => {
  // The rights may not be loaded yet if the user came here from the camera.
  await AuthorityUtil.getModuleAuthTargets(storage.loadProject(), gallery);
  if (!AuthorityUtil.hasCloudGalleryUploadAuthority()) return [];
  const cloud = await getAlbumPhotos(storage.loadProject(), limitDay());
  const known = new Set(cloud.map(({ objectId }) => objectId));
  const end = dayFromToday(1 - limitDay()).getTime();
  // The server returns only the photos of the last days. Older ones that were uploaded are in the album too.
  return photos.filter(({ objectId, isInCloud, time }) => !known.has(objectId) && !(isInCloud && time <= end));
};

/** Queues photos for upload to the project's album. The queue continues after a restart. */
export const sendToCloud = async (photos: readonly OwnPhoto[]): Promise<void> => {
  const send = ({ file: { userKey, name, extension } }: OwnPhoto) => {
    const task = { ...albumFiles, userKey, logicalUserKey: userKey, name, extension, taskType: 'AppGalleryUploadTask' };
    // Otherwise the upload would create a copy under the server's id, which the album would show as a second photo.
    return OfflineManager2.addTask({ ...task, extData: { ...albumFiles, needTargetFile: false } }, true);
  };
  // Queue all photos at once, because the user may switch projects soon.
  await Promise.all(photos.map(send));
};
