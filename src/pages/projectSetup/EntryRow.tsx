/*
 * Draws one pressable row with an optional icon, a title, a note and something at the right. The
 * checked property chooses between two kinds of row: undefined gives one that opens a page and
 * ends in an arrow, while true or false gives a checkbox without the arrow. False is therefore not
 * the same as leaving it out.
 */
import type { ReactNode } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { CheckIcon } from '#/widgets/icons/CheckIcon';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  icon?: string;
  title: string;
  /** Shown below the title. */
  note?: string;
  /** Shown at the right. */
  aside?: ReactNode;
  /** For rows that the user ticks, instead of opening a page. */
  checked?: boolean;
  /**
   * Without a handler the row is disabled and shows no arrow, and it has no button role either.
   */
  onPress?: () => void;
}

/** An entry of a project that opens its own page. */
export const EntryRow = ({ icon, title, note, aside, checked, onPress }: Props) => (
  <Pressable
    role={checked === undefined ? onPress && 'button' : 'checkbox'}
    aria-checked={checked}
    disabled={!onPress}
    style={({ pressed }) => [styles.row, pressed && styles.pressed]}
    onPress={onPress}
  >
    {checked !== undefined && <CheckIcon selected={checked} />}
    {icon && <Image source={loadIcon(icon)} style={styles.icon} resizeMode="contain" />}
    <View style={styles.texts}>
      <AppText numberOfLines={2} style={styles.title}>
        {title}
      </AppText>
      {!!note && <AppText style={styles.note}>{note}</AppText>}
    </View>
    {typeof aside === 'string' ? <AppText style={styles.aside}>{aside}</AppText> : aside}
    {onPress && checked === undefined && <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />}
  </Pressable>
);

/**
 * The zero minimum width lets the texts shrink beside a wide aside instead of pushing it out. The
 * negative offset draws the focus outline inside the row, where the neighbouring rows cannot cover
 * it.
 */
const styles = StyleSheet.create({
  row: {
    minHeight: size.row,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.card,
    paddingHorizontal: space.row,
    paddingVertical: 8,
    borderBottomWidth: 1,
    borderColor: color.line,
    backgroundColor: color.row,
    outlineOffset: -2,
  },
  pressed: { backgroundColor: color.line },
  icon: { width: 32, height: 32 },
  texts: { flex: 1, minWidth: 0, gap: 2 },
  title: { color: color.text, fontSize: font.value },
  note: { color: color.hint, fontSize: font.note },
  aside: { color: color.textSecond, fontSize: font.body },
  arrow: { width: 16, height: 16 },
});
