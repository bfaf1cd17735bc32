/*
 * Gives the album pages access to the device's photo library, by photo id for single pictures and
 * in pages for the list.
 */
import { loadPhotos, photoAddress, photoPath, thumbnailAddress } from '#/platform/media/photoLibrary';
import type { AlbumPhoto } from './photos';
import type { PhotoSource } from './source';

const PAGE_SIZE = 100;

/** The photos of the device. */
export const deviceAlbum: PhotoSource<AlbumPhoto> = {
  name: 'gallery',
  thumbnail: ({ id }) => thumbnailAddress(id),
  address: ({ id }) => photoAddress(id),
  path: ({ id }) => photoPath(id),
};

export const loadDevicePhotos = async (page: number) => {
  const content = await loadPhotos(page * PAGE_SIZE, PAGE_SIZE);
  // A page that isn't full is the last. With 250 photos, page 2 brings 50 and ends the list; with
  // exactly 200, an empty page 2 does.
  return { content, last: content.length < PAGE_SIZE };
};
