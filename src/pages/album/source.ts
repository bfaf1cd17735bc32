import { fileExtension } from '#/core/fileTypes';
import type { AlbumPickedFile, AlbumResult } from '#/media/albumPage';
import { compressImage, thumbnail } from '#/platform/media/picture';
import { copyFile, folders, hash, stat } from '#/platform/storage/files';
import type { AlbumPhoto } from './photos';

/** Access to the photos of an album. */
export interface PhotoSource<Photo extends AlbumPhoto> {
  name: AlbumResult['source'];
  /** The URL of a small version of the photo. */
  thumbnail: (photo: Photo) => Promise<string>;
  address: (photo: Photo) => Promise<string>;
  path: (photo: Photo) => Promise<string>;
}

const usualName = 'unknow.jpg';

/** Returns a copy of a photo, so that later changes in the album don't affect it. */
export const copyPhoto = async <Photo extends AlbumPhoto>(
  { path }: PhotoSource<Photo>,
  photo: Photo,
  useOrigin: boolean,
): Promise<AlbumPickedFile> => {
  const original = await path(photo);
  const { size: originLength } = await stat(original);
  let name = photo.name || usualName;
  let copy = `${folders.temp}/picked/${Date.now()}_${name}`;
  // Other devices than iPhones can't show these formats, so convert the photo.
  const isForeign = /\.hei[cf]$/i.test(name);
  if (useOrigin && !isForeign) await copyFile(original, copy);
  else {
    copy = useOrigin
      ? await thumbnail(original, Number.POSITIVE_INFINITY, Number.POSITIVE_INFINITY)
      : await compressImage(original);
    name = name.replace(/(\.\w+)?$/, '.jpg');
  }
  const { size: length } = await stat(copy);
  const extension = fileExtension(name) || 'jpg';
  return { key: photo.id, path: copy, name, extension, length, md5: await hash(copy), originLength };
};
