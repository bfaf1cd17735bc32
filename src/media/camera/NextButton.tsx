import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { BarButton } from './frame/BarButton';
import type { VisionCameraParams } from './params';
import { QRNAppGalleryEntryView } from './QRNAppGalleryEntryView';
import type { useCapture } from './useCapture';
import type { useTaken } from './useTaken';

interface Props {
  navigation: Navigator;
  params?: VisionCameraParams;
  onlyPhotos: boolean;
  taken: ReturnType<typeof useTaken>;
  work: ReturnType<typeof useCapture>['work'];
  close: () => void;
}

/** The button beside the shutter: finishes, or opens an album. */
export function NextButton({ navigation, params = {}, onlyPhotos, taken, work, close }: Props) {
  const { continuousShooting, isAppGallery, fromAppGallery, hasGallery = false, hasAppGallery = false } = params;
  const { captures, photos, answered, finish } = taken;
  // Leaving now would lose the photo that is still being given its watermark.
  const disabled = work === 'busy';
  const openAlbum = () => {
    const maxCount = onlyPhotos ? (params.room ?? 1) : undefined;
    const album = { isAppGallery: hasAppGallery, hasGallery: hasAppGallery && hasGallery, maxCount };
    const page = hasAppGallery ? 'QRNAppGalleryListPage' : 'QRNGalleryListPage';
    // The album page calls back instead of the camera, so the camera must not report a cancel.
    answered.current = Object.hasOwn(storage.screens, page);
    storage.replaceNext(navigation, page, { ...params, ...album, isManager: false, isEdit: false, mode: 'SECTION' });
  };
  if (onlyPhotos && continuousShooting) {
    return (
      <QRNAppGalleryEntryView {...{ navigation, isAppGallery, fromAppGallery, disabled }} currentUri={photos.at(-1)} />
    );
  }
  // The photos have already been passed on, so closing is enough.
  if (photos.length > 0) {
    return (
      <BarButton label={t('完成')} disabled={disabled} onPress={close}>
        <AppText style={styles.done}>{`${t('完成')}(${photos.length})`}</AppText>
      </BarButton>
    );
  }
  if (captures.length > 0) return <BarButton label={t('完成')} disabled={work !== 'idle'} onPress={finish} />;
  return hasAppGallery || hasGallery ? <BarButton label={t('相册')} onPress={openAlbum} /> : null;
}

const styles = StyleSheet.create({ done: { color: color.white, fontSize: font.value, fontWeight: 'bold' } });
