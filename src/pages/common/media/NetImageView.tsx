/*
 * Draws a stored photo or video as a tile and passes a press on with the file and its type. A file
 * with a url is drawn from it; for one that has only an objectId, an effect looks up the address
 * and keeps it in state, and the tile is drawn without one until the answer comes.
 */
import { useEffect, useState } from 'react';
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
import { useReconnects } from '#/widgets/media/useReconnects';
import { previewImages, previewVideo, type StoredMedia } from './previewImages';
import { storedFileUrl, thumbnailUrl } from './storedFiles';

interface Props {
  file: StoredMedia;
  imageStyle?: StyleProp<ImageStyle>;
  containerStyle?: StyleProp<ViewStyle>;
  onPress?: (event: GestureResponderEvent, file: StoredMedia, type: string) => void;
  thumbnailSize?: string;
  /** Small tiles are filled; a picture is otherwise seen whole. */
  resizeMode?: 'cover' | 'contain';
}

/** One stored photo or video as a tile. */
function Tile({ file, imageStyle, containerStyle, onPress, thumbnailSize = 'origin', resizeMode = 'contain' }: Props) {
  const { url, objectId, type = 'image' } = file;
  const isVideo = type === 'video';
  const [found, setFound] = useState<string>();
  // Used only as a dependency of the effect, where a change starts the look-up again.
  const reconnects = useReconnects();
  // biome-ignore lint/correctness/useExhaustiveDependencies: asks again once the network is back
  useEffect(() => {
    if (url || !objectId) return;
    let mounted = true;
    // For a video a frame is asked for and thumbnailSize plays no part.
    const look = isVideo ? storedFileUrl(objectId, 'videoFrame') : thumbnailUrl(objectId, thumbnailSize);
    look.then(
      (address) => mounted && setFound(address),
      (error) => console.warn('获取图片失败', error),
    );
    // Runs when the tile goes and before the effect runs again, so a late answer for a former file
    // cannot take the place of the present one.
    return () => {
      mounted = false;
    };
  }, [url, objectId, isVideo, thumbnailSize, reconnects]);
  // While this is undefined, 'cover' stands in for the caller's resizeMode below.
  const address = url ?? found;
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
          resizeMode={address ? resizeMode : 'cover'}
          style={[styles.picture, imageStyle]}
        />
        {isVideo && <PlayMark size={20} />}
      </View>
    </Pressable>
  );
}

/**
 * Object.assign returns Tile itself, so callers can use NetImageView as a component and also call
 * NetImageView.previewImages without another import.
 */
export const NetImageView = Object.assign(Tile, { previewImages, previewVideo });

const styles = StyleSheet.create({
  tile: { alignItems: 'center', justifyContent: 'center' },
  pressed: { opacity: 0.5 },
  picture: { width: size.photoTile, height: size.photoTile },
});
