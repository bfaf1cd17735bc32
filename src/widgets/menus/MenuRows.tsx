/*
 * Renders menu entries as a scrollable list and reports the key of the pressed row. It keeps no
 * state: which row is active comes from the caller with `rows`.
 */
import { Image, Pressable, ScrollView, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { asCurrent } from '../asCurrent';
import { Badge } from '../Badge';
import { loadIcon } from '../icons/icons';

export interface MenuRow {
  /**
   * Serves as the React key and as the value for `onSelect`, so it must be unique within the list.
   */
  key: string;
  title: string;
  icon?: string;
  badge?: number;
  /** Marks the row that is currently switched on or visible. */
  active?: boolean;
}

interface Props {
  rows: MenuRow[];
  onSelect: (key: string) => void;
}

export function MenuRows({ rows, onSelect }: Props) {
  return (
    <ScrollView style={styles.list}>
      {rows.map(({ key, title, icon, badge, active }) => {
        // Icon and title share this colour, so the active row stands out in both.
        const tint = active ? AppTheme.primaryColor : color.text;
        return (
          <Pressable
            key={key}
            role="menuitem"
            {...asCurrent(active)}
            style={({ pressed }) => [styles.row, pressed && styles.pressed]}
            onPress={() => onSelect(key)}
          >
            {!!icon && <Image source={loadIcon(icon)} style={styles.icon} tintColor={tint} resizeMode="contain" />}
            <AppText style={[styles.title, { color: tint }]}>{title}</AppText>
            <Badge count={badge} />
          </Pressable>
        );
      })}
    </ScrollView>
  );
}

/**
 * The list is only as tall as its rows, but it can shrink and scroll when its container limits the
 * height. The negative `outlineOffset` draws the focus outline inside the row, where the list's
 * bounds do not cut it off.
 */
const styles = StyleSheet.create({
  list: { flexGrow: 0, flexShrink: 1 },
  row: {
    minHeight: size.choiceRow,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    paddingVertical: 10,
    outlineOffset: -2,
  },
  pressed: { backgroundColor: color.line },
  icon: { width: 20, height: 20 },
  title: { flexGrow: 1, flexShrink: 1, fontSize: font.value },
});
