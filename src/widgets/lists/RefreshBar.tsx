import { ActivityIndicator, Image, Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { loadIcon } from '../icons/icons';
import type { Refresh } from './refreshPlace';

interface Props extends Refresh {
  /** Shows only the icon, where there is no room for the text. */
  isIcon?: boolean;
}

/** A refresh button above lists in browsers, where the user cannot pull down to refresh. */
export const RefreshBar = ({ refreshing, onPress, isIcon }: Props) => (
  <Pressable role="button" aria-label={t('刷新')} aria-busy={refreshing} style={styles.bar} onPress={onPress}>
    {refreshing ? (
      <ActivityIndicator size={14} color={AppTheme.primaryColor} accessibilityLabel={t('加载中')} />
    ) : (
      <Image source={loadIcon('icon_refresh_gray')} style={styles.icon} tintColor={color.hint} />
    )}
    {!isIcon && <AppText style={styles.text}>{t('刷新')}</AppText>}
  </Pressable>
);

const styles = StyleSheet.create({
  bar: {
    alignSelf: 'center',
    minWidth: size.target,
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 4,
    paddingHorizontal: 12,
  },
  icon: { width: 14, height: 14 },
  text: { color: color.hint, fontSize: font.note },
});
