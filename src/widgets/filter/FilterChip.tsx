/*
 * Draws one choice as a checkbox whose look follows `item.selected`. It holds no state: a tap only
 * calls `onPress`, and the new look appears once the parent has changed the item and rendered
 * again.
 */
import { Pressable, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, size } from '#/core/tokens';
import { AppText } from '../AppText';
import type { FilterItem } from './filterData';

export function FilterChip({ item, onPress }: { item: FilterItem; onPress: () => void }) {
  const on = !!item.selected;
  // Read from `AppTheme` on each render, whereas `StyleSheet.create` below runs once, when the
  // module loads.
  const chosen = { backgroundColor: AppTheme.primaryColor10, borderColor: AppTheme.primaryColor };
  return (
    <Pressable
      role="checkbox"
      aria-checked={on}
      style={({ pressed }) => [styles.chip, item.style, on && chosen, pressed && styles.pressed]}
      onPress={onPress}
    >
      <AppText style={[styles.text, on && { color: AppTheme.primaryColor }]}>{item.name}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  chip: {
    minWidth: 88,
    minHeight: size.target,
    alignItems: 'center',
    justifyContent: 'center',
    paddingHorizontal: 14,
    paddingVertical: 6,
    borderWidth: 1,
    borderColor: color.page,
    borderRadius: 6,
    backgroundColor: color.page,
  },
  pressed: { opacity: 0.6 },
  text: { fontSize: font.body, textAlign: 'center' },
});
