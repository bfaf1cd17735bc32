/*
 * Shows a picture from the route, centred on an otherwise empty page. Its measured size becomes an
 * upper limit beside the full width and height, so a 300 by 200 picture stays that small in a
 * larger window, while a bigger one shrinks to fit.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { PageHeader } from '#/widgets/BarItems';

interface Props {
  navigation: Navigator;
  route: { params: { imagePath: string } };
}

/** Shows one picture, reduced where it is larger than the window and never enlarged. */
export default function CameraPreviewPage({ navigation, route }: Props) {
  const [uri] = useState(route.params.imagePath);
  // Zero limits keep the picture out of sight until it has been measured, so it does not first
  // appear stretched to the window.
  const [size, setSize] = useState({ maxWidth: 0, maxHeight: 0 });
  useEffect(() => {
    Image.getSize(
      uri,
      (maxWidth, maxHeight) => setSize({ maxWidth, maxHeight }),
      (error: unknown) => logError('CameraPreviewPage', error),
    );
  }, [uri]);
  return (
    <View style={styles.page}>
      <PageHeader title={t('预览')} onBack={() => storage.goBack(navigation)} />
      <View style={styles.content}>
        <Image source={{ uri }} style={[styles.picture, size]} resizeMode="contain" />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.white },
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  picture: { width: '100%', height: '100%' },
});
