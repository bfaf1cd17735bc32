/*
 * Draws a small button that hands a phone number to the device through a tel: address. The press
 * does not wait for the result, so call catches its own failure; otherwise the rejection would go
 * unhandled.
 */
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { openUrl } from '#/platform/shell';
import { AppText } from '#/widgets/AppText';
import { Toast } from '#/widgets/Toast';
import { TouchTarget } from '#/widgets/TouchTarget';

/**
 * Half of what this lacks to size.target goes to TouchTarget as vertical reach, and half of it,
 * 14, is the radius that rounds the ends.
 */
const HEIGHT = 28;

const call = async (phone: string) => {
  try {
    await openUrl(`tel:${phone}`);
  } catch (error) {
    logError('calling a number', error);
    // Shown in place of an error text, so that the number can still be dialled by hand.
    Toast.info(phone);
  }
};

/** Calls a number; a device that cannot call shows it. */
export const CallPhoneView = ({ phone, style }: { phone: string; style?: StyleProp<ViewStyle> }) => (
  <TouchTarget
    reach={{ x: 4, y: (size.target - HEIGHT) / 2 }}
    role="button"
    aria-label={`${t('拨打电话')} ${phone}`}
    style={({ pressed }) => [
      styles.button,
      { borderColor: AppTheme.labelTextActionColor },
      pressed && styles.pressed,
      style,
    ]}
    onPress={() => void call(phone)}
  >
    <AppText style={[styles.text, { color: AppTheme.labelTextActionColor }]}>{t('拨打')}</AppText>
  </TouchTarget>
);

const styles = StyleSheet.create({
  button: {
    minHeight: HEIGHT,
    justifyContent: 'center',
    paddingHorizontal: 12,
    borderWidth: 1,
    borderRadius: HEIGHT / 2,
    backgroundColor: color.white,
  },
  pressed: { opacity: 0.5 },
  text: { fontSize: font.body },
});
