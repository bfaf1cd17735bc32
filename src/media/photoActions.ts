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
  /** What the camera writes on the photo. The plain camera, which writes no texts, stamps it with the date. */
  watermarkSetting?: unknown;
  /** Offers to draw on photos. */
  needEdit?: boolean;
  needSave?: boolean;
  /** Tells whether the plain camera stamps photos where there is no setting. */
  isAddWaterMark?: boolean;
}

/** The ways to at most `room` new photos. */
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
    // Who wants to draw on a photo finds that where he looks at it, and nobody else is kept from his next one.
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
