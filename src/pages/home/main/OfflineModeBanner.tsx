import { useSyncExternalStore } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size, space } from '#/core/tokens';
import { onChange } from '#/platform/network';
import { changeModeAtOnce } from '#/shell/changeMode';
import { isConnected } from '#/transport/network/connectivity';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';

const icon = loadIcon('icon_offline_main_page_blue');

/** Browsers load an image when it is first shown, which is too late without a network. So load these in advance. */
export const fetchOfflineIcons = (): void => {
  for (const picture of [icon, loadIcon('icon_setting_offline_state')]) {
    const address = typeof picture === 'object' && 'uri' in picture ? picture.uri : undefined;
    if (address) Image.prefetch(address).catch((error: unknown) => console.log('prefetch', String(error)));
  }
};

/** A banner for the project's offline mode. When there is a network, it has a button to leave the mode. */
export function OfflineModeBanner() {
  const hasNetwork = useSyncExternalStore(onChange, isConnected);
  return (
    <View style={styles.row}>
      <Image source={icon} style={styles.icon} tintColor={AppTheme.imageTintColor} />
      <AppText style={styles.text}>{hasNetwork ? t('离线模式，网络可用') : t('离线模式，使用已下载的数据')}</AppText>
      {hasNetwork && (
        <TouchTarget role="button" reach={{ y: (size.target - 24) / 2 }} onPress={changeModeAtOnce}>
          <AppText style={[styles.action, { color: AppTheme.primaryColor }]}>{t('恢复网络模式')}</AppText>
        </TouchTarget>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    minHeight: size.target,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    margin: space.card,
    marginTop: 0,
    paddingHorizontal: 16,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
  icon: { width: 20, height: 20 },
  text: { flex: 1, color: color.text, fontSize: font.body },
  action: { fontSize: font.body, lineHeight: 24, fontWeight: 'bold' },
});
