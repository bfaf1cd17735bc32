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
  /** The file as the object storage knows it. */
  objectId?: string;
  /** The project's album has it, so that the device need not keep it for ever. */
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
    // Nobody is to wait for a photo that is gone.
    await OfflineManager2.deleteTasks({ userKey, fileSource });
    await OfflineManager2.removeFiles([file]);
  }
};

/**
 * The photos of the present user and project, newest first. What is older than the album keeps goes now, but never a
 * photo that only this device has.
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

/** Those that the user can send to the project's album, which lacks them. Rejects while nobody can say. */
export const findUnsent = async (photos: readonly OwnPhoto[]): Promise<OwnPhoto[]> => {
  // Who comes by way of the camera has not loaded them.
  await AuthorityUtil.getModuleAuthTargets(storage.loadProject(), gallery);
  if (!AuthorityUtil.hasCloudGalleryUploadAuthority()) return [];
  const cloud = await getAlbumPhotos(storage.loadProject(), limitDay());
  if (!cloud) throw new Error(t('加载失败'));
  const known = new Set(cloud.map(({ objectId }) => objectId));
  const end = dayFromToday(1 - limitDay()).getTime();
  // The album tells of the last days only; what was sent before that is in it all the same.
  return photos.filter(({ objectId, isInCloud, time }) => !known.has(objectId) && !(isInCloud && time <= end));
};

/** Lets photos wait for their way into the project's album; it goes on after a restart. */
export const sendToCloud = async (photos: readonly OwnPhoto[]): Promise<void> => {
  const send = ({ file: { userKey, name, extension } }: OwnPhoto) => {
    const task = { ...albumFiles, userKey, logicalUserKey: userKey, name, extension, taskType: 'AppGalleryUploadTask' };
    // A copy under the server's id would be a second photo of the album.
    return OfflineManager2.addTask({ ...task, extData: { ...albumFiles, needTargetFile: false } }, true);
  };
  // All at once: the user may be in another project soon.
  await Promise.all(photos.map(send));
};
