import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { WebPage } from '#/platform/WebPage';
import { getConvertedUrl, getPreviewUrl } from '#/services/previewAddresses';
import { LoadingView } from '#/widgets/LoadingView';
import type { PreviewProps } from '../PreviewComponent';
import { useAddress } from './useAddress';

function ServerPage({ address, fileName, loadError }: PreviewProps & { address?: string }) {
  const [isLoaded, setLoaded] = useState(false);
  return (
    <View style={styles.page}>
      {!!address && (
        <WebPage
          source={{ uri: address }}
          label={fileName || t('文档预览')}
          onStateChange={({ loading }) => !loading && setLoaded(true)}
          onError={loadError}
        />
      )}
      {!isLoaded && (
        <View style={[StyleSheet.absoluteFill, styles.waiting]}>
          <LoadingView />
        </View>
      )}
    </View>
  );
}

/** Papers, office files and texts, as pages that the server makes of them. */
export const PageViewer = (props: PreviewProps) => <ServerPage {...props} address={useAddress(props, getPreviewUrl)} />;

/** Any file, as the converting server shows it. */
export const ConvertedViewer = (props: PreviewProps) => (
  <ServerPage {...props} address={useAddress(props, getConvertedUrl)} />
);

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  waiting: { backgroundColor: color.page },
});
