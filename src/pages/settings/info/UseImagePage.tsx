/*
 * Previews a picture over the full page and hands its address back to the page that opened it.
 */
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color } from '#/core/tokens';
import { FootBar } from '#/records';
import type { MenuNavigation } from '#/shell/menu';
import { BarItems } from '#/widgets/header/BarItems';
import { PageHeader } from '#/widgets/header/PageHeader';

interface Props {
  navigation: MenuNavigation;
  /**
   * The opener passes a function along with the address. It is called only if the user accepts the
   * picture; closing the page tells the opener nothing.
   */
  route: { params: { url: string; callback: (url: string) => void } };
}

/** Shows a picture, which the user can use or reject. */
export default function UseImagePage({ navigation, route }: Props) {
  const { url, callback } = route.params;
  // The opener gets the address before this page closes, so it can already have the picture when
  // it is visible again.
  const use = () => {
    callback(url);
    navigation.goBack();
  };
  return (
    <View style={styles.page}>
      <Image source={{ uri: url }} style={styles.picture} resizeMode="contain" />
      <PageHeader
        style={styles.header}
        left={<BarItems.LeftBarItem text={t('关闭')} onPress={() => navigation.goBack()} />}
      />
      <FootBar actions={[{ text: t('使用'), tone: 'main', onPress: use }]} />
    </View>
  );
}

/**
 * The header floats over the picture, and must be rendered after it to stay on top.
 */
const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.black },
  picture: { flex: 1 },
  header: { position: 'absolute', top: 0, left: 0, right: 0, backgroundColor: 'transparent' },
});
