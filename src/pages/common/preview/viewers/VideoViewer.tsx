import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { VideoPlayer } from '#/platform/VideoPlayer';
import { getSignedURL } from '#/services/documents';
import { LoadingView } from '#/widgets/LoadingView';
import { NoDataView } from '#/widgets/NoDataView';
import { useLoadedFile } from '../load/useLoadedFile';
import type { PreviewProps } from '../previewProps';

/** Plays a video from the server while it comes. */
export function VideoViewer(props: PreviewProps) {
  const { loaded: url } = useLoadedFile(props, ({ containerId, fileId = '' }) => getSignedURL(containerId, fileId));
  const [hasFailed, setFailed] = useState(false);
  if (!url) return <LoadingView />;
  if (hasFailed) {
    return <NoDataView type={NoDataView.TYPE_REQUEST_ERROR} text={t('播放失败')} onPress={() => setFailed(false)} />;
  }
  return (
    <View style={styles.page}>
      <VideoPlayer source={url} style={styles.video} onError={() => setFailed(true)} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.black },
  video: { width: '100%', height: '100%' },
});
