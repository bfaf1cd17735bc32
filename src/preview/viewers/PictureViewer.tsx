/*
 * Shows one picture on a black page. The loader requests a signed address, and a loading view
 * fills the page until it arrives. The address then serves as both the key of the only page and
 * the source of the picture.
 */
import { StyleSheet, View } from 'react-native';
import { color } from '#/core/tokens';
import { getSignedURL } from '#/services/documents';
import { FullPicture } from '#/widgets/media/FullPicture';
import { MediaPager } from '#/widgets/media/MediaPager';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import type { PreviewProps } from '../load/previewProps';
import { useLoadedFile } from '../load/useLoadedFile';

/**
 * Serves both pager callbacks: with a single page there is no index to keep.
 */
const nothing = () => undefined;

/** A single picture that can be zoomed. */
export function PictureViewer(props: PreviewProps) {
  const { loaded: url } = useLoadedFile(props, ({ containerId, fileId = '' }) =>
    getSignedURL(containerId, fileId, 'behavior=BROWSER_PREVIEW'),
  );
  return (
    <View style={styles.page}>
      {url ? (
        <MediaPager
          count={1}
          index={0}
          keyOf={() => url}
          renderPage={() => <FullPicture url={url} />}
          onIndexChange={nothing}
          goBack={nothing}
        />
      ) : (
        <LoadingView />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.black } });
