import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

/** The notice after a file was added to the favourites. It says where to find them. */
export const FavouriteNotice = () => (
  <View style={styles.lines}>
    <AppText style={styles.title}>{t('收藏成功')}</AppText>
    <AppText style={styles.place}>{t('您可在收藏列表查看')}</AppText>
  </View>
);

const styles = StyleSheet.create({
  lines: { alignItems: 'center', gap: 4 },
  title: { color: color.white, fontSize: font.value },
  place: { color: color.white, fontSize: font.body },
});
