/*
 * Draws a round icon button for a phone number and hands that number unchanged to `callNumber` on
 * press, without waiting for the result. The number is also part of the accessible name, so that
 * several of these buttons on one page can be told apart. The caller's `style` comes last and
 * therefore overrides the button's own.
 */
import { Image, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, size } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';
import { callNumber } from './callNumber';

/**
 * Halved to 16, it is also the radius that makes the button a circle. `reach` is half of what this
 * size lacks to `size.target`.
 */
const SIZE = 32;

/** A button that calls a number. Devices that can't make calls show the number instead. */
export const CallPhoneView = ({ phone, style }: { phone: string; style?: StyleProp<ViewStyle> }) => (
  <TouchTarget
    reach={(size.target - SIZE) / 2}
    role="button"
    aria-label={`${t('拨打电话')} ${phone}`}
    style={({ pressed }) => [
      styles.button,
      { borderColor: AppTheme.labelTextActionColor },
      pressed && styles.pressed,
      style,
    ]}
    onPress={() => void callNumber(phone)}
  >
    <Image source={loadIcon('icon_phone')} style={styles.icon} tintColor={AppTheme.labelTextActionColor} />
  </TouchTarget>
);

const styles = StyleSheet.create({
  button: {
    width: SIZE,
    height: SIZE,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: SIZE / 2,
    backgroundColor: color.white,
  },
  pressed: { opacity: 0.5 },
  icon: { width: 16, height: 16 },
});
