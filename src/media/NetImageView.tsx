/*
 * Draws one stored photo or video as a tile that can be tapped. An address in the record is used
 * directly; otherwise one is looked up by `objectId`, for a video as a frame and for a photo as a
 * thumbnail of the wanted size. The tile doesn't open anything itself but passes the tap to
 * `onPress`, and the functions for the full-screen view are attached to the exported component.
 */
import {
  type GestureResponderEvent,
  type ImageStyle,
  Pressable,
  type StyleProp,
  StyleSheet,
  View,
  type ViewStyle,
} from 'react-native';
import { t } from '#/core/i18n';
import { size } from '#/core/tokens';
import { PlayMark } from '#/widgets/media/PlayMark';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { attemptsFor, useAddress } from '#/widgets/media/useStoredFile';
import { storedFileUrl, thumbnailUrl } from './files/storedFiles';
import { previewImages, previewVideo, type StoredMedia } from './previewImages';

interface Props {
  file: StoredMedia;
  imageStyle?: StyleProp<ImageStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  onPress?: (event: GestureResponderEvent, file: StoredMedia, type: string) => void;
  thumbnailSize?: string;
  /** "cover" fills small tiles. "contain" shows the whole picture. */
  resizeMode?: 'cover' | 'contain';
}

/** A stored photo or video as a tile. */
function Tile({ file, imageStyle, containerStyle, onPress, thumbnailSize = 'origin', resizeMode = 'contain' }: Props) {
  // `onPress` gets the type after this default, so a record without a type is reported as "image".
  const { url, objectId, type = 'image' } = file;
  const isVideo = type === 'video';
  const kind = isVideo ? 'videoFrame' : 'picture';
  // The key is falsy if the record has an address or lacks an id. Otherwise it reads, for example,
  // "picture origin ob-1".
  const found = useAddress(
    !url && objectId && `${kind} ${thumbnailSize} ${objectId}`,
    () => (isVideo ? storedFileUrl(objectId ?? '', kind) : thumbnailUrl(objectId ?? '', thumbnailSize)),
    attemptsFor[kind],
  );
  // An empty `url` counts as missing here, just as in the key above.
  const address = url || found;
  return (
    <Pressable
      role="button"
      aria-label={isVideo ? t('播放视频') : t('查看照片')}
      style={({ pressed }) => [styles.tile, containerStyle, pressed && styles.pressed]}
      onPress={(event) => onPress?.(event, file, type)}
    >
      <View>
        <ThumbnailImage
          url={address}
          // The address in a record may have expired.
          objectId={url ? objectId : undefined}
          kind={kind}
          resizeMode={address ? resizeMode : 'cover'}
          style={[styles.picture, imageStyle]}
        />
        {isVideo && <PlayMark size={20} />}
      </View>
    </Pressable>
  );
}

export const NetImageView = Object.assign(Tile, { previewImages, previewVideo });

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  picture: { width: size.photoTile, height: size.photoTile },
});
