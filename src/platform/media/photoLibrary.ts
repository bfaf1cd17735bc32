import { Asset, AssetField, getPermissionsAsync, MediaType, Query, requestPermissionsAsync } from 'expo-media-library';
import { t } from '#/core/i18n';
import { platformName } from '../client';
import { request } from '../device/permissions';
import type { LibraryPhoto } from '../internal/media/libraryPhoto';
import { pathOf } from '../storage/files';
import { Unavailable } from '../unavailable';

export type { LibraryPhoto } from '../internal/media/libraryPhoto';

const ask = () => request('photos', { ask: () => requestPermissionsAsync(false, ['photo']) });

/** Asks the user for his photos; false when he keeps them to himself, or shows some only. */
export const mayReadPhotos = async (): Promise<boolean> =>
  (await ask()) && (await getPermissionsAsync(false, ['photo'])).accessPrivileges === 'all';

/** Android knows when a photo was taken only if the camera has written it down. */
const isAndroid = platformName === 'android';

/** The newest photos of the device, `limit` of them from the place `offset` on. */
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

/** Where an image finds the photo, small enough for its place. */
export const thumbnailAddress = async (id: string): Promise<string> => id;

/** The photo as it was taken. iPhones fetch it from the cloud first if need be. */
export const photoAddress = (id: string): Promise<string> => new Asset(id).getUri();

export const photoPath = async (id: string): Promise<string> => pathOf(await photoAddress(id));
