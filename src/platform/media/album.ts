import { Album, Asset, requestPermissionsAsync } from 'expo-media-library';
import { t } from '#/core/i18n';
import { platformName } from '../client';
import { request } from '../device/permissions';
import { type AlbumEntry, albumName, markFailedDownload } from '../internal/media/albumName';
import { folders, unlink } from '../storage/files';
import { download } from '../transfer';
import { Unavailable } from '../unavailable';
import { mediaAddress } from './mediaAddress';

export type { AlbumEntry } from '../internal/media/albumName';

const store = async (uri: string, albumTitle?: string) => {
  // iPhones need access to all photos to find or create an album, but less to add a photo.
  const sight = albumTitle && platformName === 'ios' ? await requestPermissionsAsync() : undefined;
  if (!sight?.granted && !(await request('album', { ask: () => requestPermissionsAsync(true) })))
    throw new Unavailable(t('没有访问相册的权限'));
  if (!albumTitle || (sight && sight.accessPrivileges !== 'all')) await Asset.create(uri);
  else {
    const album = await Album.get(albumTitle);
    await (album ? Asset.create(uri, album) : Album.create(albumTitle, [uri]));
  }
};

/** Saves a photo or video, given by path or URL, to the device's album. */
export const saveToAlbum = async (source: string, entry: AlbumEntry = {}): Promise<void> => {
  if (!/^https?:/.test(source)) return store(await mediaAddress(source), entry.album);
  const path = `${folders.temp}/${albumName(source, entry)}`;
  await markFailedDownload(download({ url: source, path }).done);
  try {
    await store(await mediaAddress(path), entry.album);
  } finally {
    await unlink(path);
  }
};
