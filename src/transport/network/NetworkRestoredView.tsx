/*
 * Draws a white card with a picture, two texts and a button, and a round close button below it. It
 * keeps no state: both buttons only call the functions passed in, and `NetworkRestoredBanner`
 * decides when the view appears and goes.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, font, radius, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { HintButton } from './HintButton';

/**
 * Neither press removes the view by itself. Both functions must close the overlay that holds it,
 * or it stays on the page.
 */
interface Props {
  onReturn: () => void;
  onClose: () => void;
}

/** Offers to return to online mode, at the bottom of the page, which stays usable. */
export function NetworkRestoredView({ onReturn, onClose }: Props) {
  return (
    <View style={styles.area}>
      <View style={styles.card}>
        <Image source={loadIcon('icon_setting_offline_sync')} style={styles.picture} />
        <AppText style={styles.title}>{t('网络信号已恢复，建议您恢复至网络模式！')}</AppText>
        <AppText style={styles.text}>{t('请先保存好您离线模式下编辑的数据，再恢复至网络模式。')}</AppText>
        <HintButton text={t('恢复网络模式')} onClick={onReturn} />
      </View>
      <Pressable role="button" aria-label="close" onPress={onClose} style={styles.close}>
        <Image source={loadIcon('icon_close_circle_white')} style={styles.cross} />
      </Pressable>
    </View>
  );
}

/**
 * With `box-none`, the area takes no touches itself but its children do, so a touch beside the
 * card can reach the page below. The close button is a circle because its radius is half its side.
 */
const styles = StyleSheet.create({
  area: { alignItems: 'center', padding: space.card, gap: space.target, pointerEvents: 'box-none' },
  card: {
    alignItems: 'center',
    gap: space.target,
    padding: space.row,
    borderRadius: radius.card,
    backgroundColor: color.white,
    // The cards behind it are white too.
    boxShadow: '0 4px 16px rgba(0, 0, 0, 0.25)',
  },
  picture: { width: 96, height: 72, resizeMode: 'contain' },
  title: { fontSize: font.value, fontWeight: 'bold', textAlign: 'center' },
  text: { color: color.textSecond, textAlign: 'center' },
  close: {
    width: size.target,
    height: size.target,
    borderRadius: size.target / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color.toast,
  },
  cross: { width: size.icon, height: size.icon },
});
