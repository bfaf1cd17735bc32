import { Asset, AssetField, MediaType, Query, requestPermissionsAsync } from 'expo-media-library';
import { t } from '#/core/i18n';
import type { LibraryPhoto } from '../internal/media/libraryPhoto';
import { pathOf } from '../storage/files';
import { Unavailable } from '../unavailable';

export type { LibraryPhoto } from '../internal/media/libraryPhoto';

/** Asks the user for his photos; false when he keeps them to himself. */
export const mayReadPhotos = async (): Promise<boolean> => (await requestPermissionsAsync(false, ['photo'])).granted;

/** The newest photos of the device, `limit` of them from the place `offset` on. */
export const loadPhotos = async (offset: number, limit: number): Promise<LibraryPhoto[]> => {
  if (!(await mayReadPhotos())) throw new Unavailable(t('没有访问相册的权限'));
  const found = await new Query()
    .eq(AssetField.MEDIA_TYPE, MediaType.IMAGE)
    .orderBy({ key: AssetField.CREATION_TIME, ascending: false })
    .offset(offset)
    .limit(limit)
    .exeForMetadata();
  return found.map(({ id, filename, creationTime, modificationTime }) => ({
    id,
    name: filename ?? '',
    time: creationTime ?? modificationTime ?? 0,
  }));
};

/** Where an image finds the photo. iPhones fetch it from the cloud first if need be. */
export const photoAddress = (id: string): Promise<string> => new Asset(id).getUri();

export const photoPath = async (id: string): Promise<string> => pathOf(await photoAddress(id));
