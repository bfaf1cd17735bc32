/*
 * Shows the signature picture whose address comes in the route's parameters; SignBoardPage passes
 * the PNG data URL of its canvas.
 */
import { Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Navigator } from '#/core/session';
import { color } from '#/core/tokens';
import { Page } from '#/widgets/Page';

interface Props {
  navigation: Navigator;
  route: { params: { data: string } };
}

export default function ShowSignPage({ navigation, route }: Props) {
  return (
    <Page navigation={navigation} title={t('手写签名展示')}>
      <Image source={{ uri: route.params.data }} aria-label={t('签名')} resizeMode="contain" style={styles.picture} />
    </Page>
  );
}

/**
 * A picture loaded from a URI has no size of its own in React Native, hence the fixed height.
 */
const styles = StyleSheet.create({
  picture: { width: '100%', height: 200, backgroundColor: color.white },
});
