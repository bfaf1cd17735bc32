import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { type Navigator, storage } from '#/core/session';
import { color } from '#/core/tokens';
import { PageHeader } from '#/widgets/BarItems';

interface Props {
  navigation: Navigator;
  route: { params: { data: string } };
}

/** Shows a signature as it was written. */
export default function ShowSignPage({ navigation, route }: Props) {
  return (
    <View style={styles.page}>
      <PageHeader title={t('手写签名展示')} onBack={() => storage.goBack(navigation)} />
      <Image source={{ uri: route.params.data }} aria-label={t('签名')} resizeMode="contain" style={styles.picture} />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  picture: { width: '100%', height: 200, backgroundColor: color.white },
});
