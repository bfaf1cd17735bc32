import { Asset, AssetField, getPermissionsAsync, MediaType, Query, requestPermissionsAsync } from 'expo-media-library';
import { t } from '#/core/i18n';
import { platformName } from '../client';
import { request } from '../device/permissions';
import type { LibraryPhoto } from '../internal/media/libraryPhoto';
import { pathOf } from '../storage/files';
import { Unavailable } from '../unavailable';

export type { LibraryPhoto } from '../internal/media/libraryPhoto';

const ask = () => request('photos', { ask: () => requestPermissionsAsync(false, ['photo']) });

/** Asks the user for access to all photos. Returns false if the user refuses or allows only some. */
export const mayReadPhotos = async (): Promise<boolean> =>
  (await ask()) && (await getPermissionsAsync(false, ['photo'])).accessPrivileges === 'all';

/** Android knows when a photo was taken only if the camera has stored it in the file. */
const isAndroid = platformName === 'android';

/** Returns the device's newest photos: `limit` of them, starting at `offset`. */
export const loadPhotos = async (offset: number, limit: number): Promise<LibraryPhoto[]> => {
  if (!(await ask())) throw new Unavailable(t('没有访问相册的权限'));
  const found = await new Query()
    .eq(AssetField.MEDIA_TYPE, MediaType.IMAGE)
    .orderBy({ key: isAndroid ? AssetField.MODIFICATION_TIME : AssetField.CREATION_TIME, ascending: false })
    .offset(offset)
    .limit(limit)
    .exeForMetadata();
  return found.map(({ id, filename, creationTime, modificationTime }) => ({
    id,
    name: filename ?? '',
    time: (isAndroid ? modificationTime : creationTime) ?? 0,
  }));
};

/** Returns the source of a small version of the photo. */
export const thumbnailAddress = async (id: string): Promise<string> => id;

/** Returns the original photo. iPhones may have to load it from iCloud first. */
export const photoAddress = (id: string): Promise<string> => new Asset(id).getUri();

export const photoPath = async (id: string): Promise<string> => pathOf(await photoAddress(id));
