import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { MaybeNavigator } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { isWebClient } from '#/platform/client';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { MessageOpener } from '#/rights/messages/MessageOpener';
import type { SheetAction } from './actionSheet';
import { openCamera } from './cameraPage';
import { choose, chooseLocalPhotoFiles } from './files/chooseFiles';
import type { MediaFile } from './files/mediaFile';
import type { Capture } from './sources';

export interface PhotoOptions {
  navigation?: MaybeNavigator;
  /** Offers the device's album. */
  isShowAlbumSheet?: boolean;
  /** Watermark settings for the camera. The system's camera writes no texts, so its photos get the date instead. */
  watermarkSetting?: unknown;
  /** Offers to draw on photos. */
  needEdit?: boolean;
  needSave?: boolean;
  /** Whether photos of the system's camera get the date if `watermarkSetting` is missing. */
  isAddWaterMark?: boolean;
}

/** Menu items for adding up to `room` photos. */
export const photoActions = (
  room: number,
  add: (photos: MediaFile[]) => void,
  options: PhotoOptions,
): SheetAction[] => {
  const { navigation, isShowAlbumSheet = true, needSave = true, watermarkSetting } = options;
  const { isAddWaterMark = !!watermarkSetting } = options;
  const take = () => {
    if (isWebClient() || !EditionConfig.hasWaterMarkFunction()) {
      choose('camera', { max: 1, stamp: isAddWaterMark, needSave }).then(add);
      return;
    }
    // No editor after each photo: it would delay the next one. The user can draw on a photo when viewing it.
    openCamera('ONLY_PHOTO', { watermarkSetting, needSave, room }, (shot) => {
      if (shot) choose('waterCamera', { max: 1, filePath: shot.path, needEdit: false, needSave }).then(add);
    });
  };
  const actions = [{ title: t('拍照'), run: take }];

  const pick = (album: { enable?: boolean; title?: string }, usualTitle: string, capture: Capture) => {
    if (!album.enable) return;
    actions.push({ title: t(album.title || usualTitle), run: () => choose(capture, { max: room }).then(add) });
  };
  if (isShowAlbumSheet) {
    const { nativeVersion, reactNativeVersion } = TenantCustomConfig.galleryCustomConfig();
    pick(nativeVersion, '相册', 'image');
    pick(reactNativeVersion, '相册', 'gallery');
  }
  if (!AuthorityUtil.hasAppGalleryAuthority()) return actions;
  const { h5Version, reactNativeVersion } = TenantCustomConfig.localPhotoCustomConfig();
  if (h5Version.enable) {
    const run = () => {
      const linkObject = chooseLocalPhotoFiles((photos, ok) => ok && add(photos), [], room, navigation);
      MessageOpener.openMessage(navigation, { messageType: 'NOTIFICATION', linkObject });
    };
    actions.push({ title: t('APP相册'), run });
  }
  pick(reactNativeVersion, 'APP相册', 'appGallery');
  return actions;
};
