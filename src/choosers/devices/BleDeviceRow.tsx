/*
 * Draws one line of a device list as a single button, with the name on the left and the connection
 * state on the right. The row keeps no state: the parent says whether the device is connected and
 * decides what a tap does.
 */
import { Pressable, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props {
  text: string;
  /** True for the connected device. */
  selected: boolean;
  onSelected: () => void;
}

export function BleDeviceRow({ text, selected, onSelected }: Props) {
  // Used twice, as visible text and in the label, so that a screen reader reads the name and the
  // state together.
  const state = selected ? t('已连接') : t('未连接');
  return (
    <Pressable
      role="button"
      aria-label={`${text} ${state}`}
      style={({ pressed }) => [styles.row, pressed && styles.pressed]}
      onPress={onSelected}
    >
      <AppText style={[styles.name, selected && { color: AppTheme.labelTextActionColor }]}>{text}</AppText>
      <AppText style={styles.state}>{state}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: size.row,
    paddingHorizontal: 20,
    borderBottomWidth: 1,
    borderColor: color.line,
  },
  pressed: { backgroundColor: color.line },
  name: { flex: 1, fontSize: font.value, color: color.text },
  state: { fontSize: font.body, color: color.textSecond },
});
