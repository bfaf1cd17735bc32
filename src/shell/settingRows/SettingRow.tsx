/*
 * Draws one row of the settings from a menu entry. The props choose the entry, and some of them
 * replace single parts of it. A tap goes to the caller's onPress if there is one, otherwise to
 * openSetting. The control is a sibling of the Pressable and lies over a gap that the row keeps
 * free, so a tap on it does not open the row.
 */
import type { ReactNode } from 'react';
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon, loadIconV5 } from '#/widgets/icons/icons';
import { openSetting } from './openSetting';
import { type SettingEntry, type SettingViewProps, useSettingEntry } from './settingEntry';

interface Props extends SettingViewProps {
  /** Replaces the entry's name. */
  title?: string;
  /** Replaces the entry's text at the right. */
  extra?: ReactNode;
  /**
   * Removes only the arrow; the row still reacts to taps.
   */
  hideArrow?: boolean;
  /** A separate button before the arrow, as wide as a touch target. */
  control?: ReactNode;
  /** Called instead of opening the target of the entry. */
  onPress?: (entry: SettingEntry) => void;
}

/**
 * The tenant's theme decides between two icon sets. The row has no image if the chosen set returns
 * nothing.
 */
const iconOf = ({ icon }: SettingEntry) =>
  TenantCustomConfig.commonCustomConfig().theme.enable ? loadIconV5(icon) : loadIcon(icon);

/** A row of the settings. Rows with a special purpose override parts of it. */
export function SettingRow({ title, extra, hideArrow, control, onPress, ...place }: Props) {
  // The entry is kept from the first render, so a mounted row ignores a later menuId or menuItem.
  const entry = useSettingEntry(place);
  const icon = iconOf(entry);
  // An empty string as extra hides the entry's text, while null or undefined falls back to it.
  // Strings need AppText around them, other nodes are rendered as they are.
  const text = extra ?? entry.extText;
  return (
    <View style={styles.ground}>
      <Pressable
        role="button"
        style={({ pressed }) => [styles.row, pressed && styles.pressed]}
        onPress={() => (onPress ? onPress(entry) : openSetting(entry, place.navigation))}
      >
        {icon && <Image source={icon} style={[styles.icon, entry.iconStyle]} resizeMode="contain" />}
        <AppText style={styles.title}>{title ?? entry.name}</AppText>
        {typeof text === 'string' ? !!text && <AppText style={styles.extra}>{text}</AppText> : text}
        {control && <View style={styles.room} />}
        {!hideArrow && <Image source={loadIcon('icon_arrow_right_gray')} style={styles.arrow} />}
      </Pressable>
      {control && <View style={styles.control}>{control}</View>}
      <View style={styles.line} />
    </View>
  );
}

/**
 * The control's extra offset of 20 is the arrow's width of 12 plus the gap of 8, so change them
 * together.
 */
const styles = StyleSheet.create({
  ground: { width: '100%', backgroundColor: color.row },
  row: {
    minHeight: size.settingsRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    paddingHorizontal: space.settings,
    paddingVertical: 6,
    outlineOffset: -2,
  },
  pressed: { backgroundColor: color.line },
  icon: { width: size.icon, height: size.icon },
  title: { flexGrow: 1, flexShrink: 1, fontSize: font.value },
  extra: { flexShrink: 1, color: color.textSecond, fontSize: font.body, textAlign: 'right' },
  room: { width: size.target },
  control: {
    position: 'absolute',
    top: 0,
    right: space.settings + 20,
    bottom: 0,
    width: size.target,
    justifyContent: 'center',
    alignItems: 'center',
    pointerEvents: 'box-none',
  },
  arrow: { width: 12, height: 12 },
  line: { height: 1, marginLeft: space.settings, backgroundColor: color.lineIndented },
});
