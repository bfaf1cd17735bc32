import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { PageHeader } from '#/widgets/BarItems';

interface Props {
  navigation: Navigator;
  route: { params: { imagePath: string } };
}

/** Shows one picture, reduced where it is larger than the window. */
export default function CameraPreviewPage({ navigation, route }: Props) {
  return (
    <View style={styles.page}>
      <PageHeader title={t('预览')} onBack={() => storage.goBack(navigation)} />
      <Image source={{ uri: route.params.imagePath }} style={styles.picture} resizeMode="contain" />
    </View>
  );
}

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: color.white }, picture: { flex: 1 } });
