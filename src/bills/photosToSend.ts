import { logError } from '#/core/log';
import type { MediaFile } from '#/media/files/mediaFile';
import { md5 } from '#/platform/crypto';
import { folders } from '#/platform/storage/files';
import { download } from '#/platform/transfer';

/** Downloads a photo if only its address is known, because photos are sent from the device. */
const withLocalFile = async (photo: MediaFile): Promise<MediaFile> => {
  const { url, objectId, path, file, name = 'photo.jpg' } = photo;
  if (!url || objectId || path || file) return photo;
  const own = `${folders.temp}/handed/${md5(url)}`;
  try {
    const { bytesWritten } = await download({ url, path: own }).done;
    return { ...photo, name, length: bytesWritten, path: own, randomKey: own };
  } catch (error) {
    logError('a photo from another page', error);
    return photo;
  }
};

/** The photos with which a form is opened, ready to be sent. */
export const photosToSend = (photos: readonly MediaFile[] = []): Promise<MediaFile[]> =>
  Promise.all(photos.map(withLocalFile));
