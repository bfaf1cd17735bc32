import { Image, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AppTheme } from '#/core/theme';
import { color, size } from '#/core/tokens';
import { openUrl } from '#/platform/shell';
import { loadIcon } from '#/widgets/icons';
import { Toast } from '#/widgets/Toast';
import { TouchTarget } from '#/widgets/TouchTarget';

const SIZE = 32;

const call = async (phone: string) => {
  try {
    await openUrl(`tel:${phone}`);
  } catch (error) {
    logError('calling a number', error);
    Toast.info(phone);
  }
};

/** Calls a number; a device that cannot call shows it. */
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
    onPress={() => void call(phone)}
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
