import { Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { size } from '#/core/tokens';
import { changeMode } from '#/shell/changeMode';
import type { BarViewProps } from '#/shell/menu';
import { BarItems } from '#/widgets/header/BarItems';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';

/** The header button that switches between online and offline mode. Its icon keeps its own colours. */
export function OfflineModalBarItemView({ menuItem }: Pick<BarViewProps, 'menuItem'>) {
  const picture = loadIcon(menuItem?.icon);
  if (!picture) return <BarItems.LeftBarItem text={menuItem?.name} onPress={changeMode} />;
  return (
    <TouchTarget
      role="button"
      aria-label={menuItem?.name || t('离线模式切换')}
      reach={(size.target - 28) / 2}
      style={styles.button}
      onPress={changeMode}
    >
      <Image source={picture} style={styles.picture} resizeMode="contain" />
    </TouchTarget>
  );
}

/** Shown in headers while the project works offline. */
export const OfflineStateButton = () => (
  <OfflineModalBarItemView menuItem={{ icon: 'icon_setting_offline_state.png' }} />
);

const styles = StyleSheet.create({
  button: { paddingHorizontal: 8 },
  picture: { width: 28, height: 28 },
});
