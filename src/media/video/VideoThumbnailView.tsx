import { Pressable, type StyleProp, StyleSheet, useWindowDimensions, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { PlayMark } from '#/widgets/media/PlayMark';
import { ThumbnailImage } from '#/widgets/media/ThumbnailImage';
import { useStoredFile } from '#/widgets/media/useStoredFile';
import { previewVideo } from '../previewImages';

interface Props {
  objectId: string;
  /** `size` is the side length of the square. */
  style?: { size?: number };
  containerStyle?: StyleProp<ViewStyle>;
}

/** A stored video as a square tile that plays it. Shows nothing if the video cannot be played. */
export function VideoThumbnailView({ objectId, style, containerStyle }: Props) {
  const { width } = useWindowDimensions();
  const videoUrl = useStoredFile(objectId, 'playable');
  if (!videoUrl) return null;
  const side = style?.size ?? (width - 60) / 3;
  const square = { width: side, height: side };
  return (
    <Pressable
      role="button"
      aria-label={t('播放视频')}
      style={[styles.tile, square, containerStyle]}
      onPress={() => previewVideo({ videoUrl, objectId })}
    >
      <ThumbnailImage objectId={objectId} kind="videoFrame" style={square} />
      <PlayMark size={20} />
    </Pressable>
  );
}

const styles = StyleSheet.create({ tile: { marginRight: 10, backgroundColor: color.white } });
