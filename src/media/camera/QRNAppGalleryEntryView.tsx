import { useEffect, useState } from 'react';
import { Image, Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type MaybeNavigator, storage } from '#/core/session';
import { OfflineManager2 } from '#/offline/fileTasks';
import { mediaAddress } from '#/platform/media/mediaAddress';
import { albumFiles } from '../ownAlbum';

interface Props {
  /** The photo that was just taken. */
  currentUri?: string;
  navigation: MaybeNavigator;
  /** The button opens the album only if the camera was opened for the client's own album. */
  isAppGallery?: boolean;
  /** The album page is already open below the camera. */
  fromAppGallery?: boolean;
  disabled?: boolean;
}

const latestPhoto = async (): Promise<string | undefined> => {
  const { data } = await OfflineManager2.queryLatestFile({ ...albumFiles, needFilePath: true, allowUrlNull: false });
  return (data as { url?: string | null } | null)?.url ?? undefined;
};

/** Shows the photo just taken, or else the latest one of the client's own album, and opens that album. */
export function QRNAppGalleryEntryView({ currentUri, navigation, isAppGallery, fromAppGallery, disabled }: Props) {
  const [uri, setUri] = useState<string>();
  useEffect(() => {
    if (!isAppGallery) return;
    let shown = true;
    (currentUri ? mediaAddress(currentUri) : latestPhoto()).then(
      (address) => shown && setUri(address),
      (error) => logError('the last photo', error),
    );
    return () => {
      shown = false;
    };
  }, [currentUri, isAppGallery]);
  if (!isAppGallery) return null;

  const open = () => {
    if (fromAppGallery) storage.pop(navigation);
    else {
      const params = { isManager: true, isEdit: false, isAppGallery: true, mode: 'SECTION' } as const;
      storage.replaceNext(navigation, 'QRNAppGalleryListPage', params);
    }
  };
  return (
    <Pressable
      role="button"
      aria-label={t('APP相册')}
      disabled={disabled}
      onPress={open}
      hitSlop={8}
      style={styles.entry}
    >
      {uri && <Image source={{ uri }} style={styles.picture} />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  entry: { width: 50, height: 50, borderRadius: 4, overflow: 'hidden', backgroundColor: 'rgba(255, 255, 255, 0.2)' },
  picture: { width: 50, height: 50 },
});
