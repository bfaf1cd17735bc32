import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { VideoPlayer } from '#/platform/media/VideoPlayer';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { useVideoSource, type VideoProps } from './useVideoSource';

interface Props extends VideoProps {
  paused?: boolean;
  controls?: boolean;
  /** Called when the video has ended and is back at its beginning. */
  hideVideo?: () => void;
  onPress?: () => void;
  /** Called with the address of the video. */
  onLongPress?: (source: string) => void;
}

/** Plays a video, from the local copy if there is one. */
export function VideoPlayView({ paused, controls = false, hideVideo, onPress, onLongPress, ...video }: Props) {
  const { source, failed, fail, retry } = useVideoSource(video);
  if (failed) return <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} text={t('播放失败')} onPress={retry} />;
  if (!source) return <LoadingView />;
  const player = (
    <VideoPlayer
      source={source}
      paused={paused}
      controls={controls}
      style={styles.video}
      onEnd={hideVideo}
      onError={fail}
    />
  );
  if (!onLongPress) return <View style={styles.fill}>{player}</View>;
  return (
    <Pressable style={styles.fill} accessible={false} onPress={onPress} onLongPress={() => onLongPress(source)}>
      {player}
    </Pressable>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 }, video: { width: '100%', height: '100%' } });
