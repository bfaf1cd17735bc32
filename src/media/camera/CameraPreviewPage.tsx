/*
 * Shows the picture at the path in the route's parameters. The style asks for the full width and
 * height, and the measured size of the picture then caps both.
 */
import { useEffect, useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import type { Navigator } from '#/core/session';
import { Page } from '#/widgets/Page';

interface Props {
  navigation: Navigator;
  route: { params: { imagePath: string } };
}

/** Shows one picture, reduced if it is larger than the window, but never enlarged. */
export default function CameraPreviewPage({ navigation, route }: Props) {
  // Keeps the first path, so later changes of the parameters don't swap the picture.
  const [uri] = useState(route.params.imagePath);
  // With zeros the picture stays invisible until it is measured, and also if that fails. A picture
  // of 400 by 300 is then never drawn wider than 400.
  const [size, setSize] = useState({ maxWidth: 0, maxHeight: 0 });
  useEffect(() => {
    Image.getSize(
      uri,
      (maxWidth, maxHeight) => setSize({ maxWidth, maxHeight }),
      (error: unknown) => logError('CameraPreviewPage', error),
    );
  }, [uri]);
  return (
    <Page navigation={navigation} title={t('预览')} isWhite>
      <View style={styles.content}>
        <Image source={{ uri }} style={[styles.picture, size]} resizeMode="contain" />
      </View>
    </Page>
  );
}

const styles = StyleSheet.create({
  content: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  picture: { width: '100%', height: '100%' },
});
