import { fileExtension } from '#/core/fileTypes';
import type { AlbumPickedFile, AlbumResult } from '#/media/albumPage';
import { compressImage, thumbnail } from '#/platform/media/picture';
import { copyFile, folders, hash, stat } from '#/platform/storage/files';
import type { AlbumPhoto } from './photos';

/** Where an album has its photos. */
export interface PhotoSource<Photo extends AlbumPhoto> {
  name: AlbumResult['source'];
  /** What an image takes, where the photo need not be sharp when it is enlarged. */
  thumbnail: (photo: Photo) => Promise<string>;
  address: (photo: Photo) => Promise<string>;
  path: (photo: Photo) => Promise<string>;
}

const usualName = 'unknow.jpg';

/** A copy of a photo for whoever wants it: what the album does with its own afterwards is nothing to him. */
export const handOut = async <Photo extends AlbumPhoto>(
  { path }: PhotoSource<Photo>,
  photo: Photo,
  useOrigin: boolean,
): Promise<AlbumPickedFile> => {
  const original = await path(photo);
  const { size: originLength } = await stat(original);
  let name = photo.name || usualName;
  let copy = `${folders.temp}/picked/${Date.now()}_${name}`;
  // Nothing but iPhones shows how these keep their photos.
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
