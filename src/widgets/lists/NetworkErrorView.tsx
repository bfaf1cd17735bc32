/*
 * Draws a full-page notice about a bad connection with a refresh button, which is never disabled
 * and hands each press to the caller.
 */
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { ActionButton } from '../buttons/ActionButton';
import { loadIcon } from '../icons/icons';

/** Shown instead of a page that could not be loaded. `click` loads it again. */
export function NetworkErrorView({ click }: { click: () => void }) {
  return (
    <View style={styles.page}>
      <Image source={loadIcon('empty_network')} style={styles.picture} />
      <AppText style={styles.text}>{t('网络不畅，请稍后重试')}</AppText>
      <ActionButton text={t('刷新')} isDisabled={() => false} style={styles.button} onPress={click} />
    </View>
  );
}

/**
 * The page fills its parent and centres its content, so the parent needs a height of its own.
 */
const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: 16, backgroundColor: '#f9f9f9' },
  picture: { width: 96, height: 72 },
  text: { color: color.textSecond, fontSize: font.body },
  button: { minWidth: 140 },
});
