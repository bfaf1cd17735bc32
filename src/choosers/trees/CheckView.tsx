import { Image, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import type { Marks } from './treeMarks';

/** A round check box: empty, ticked, or with a dot if only part of a branch is chosen. */
export function CheckView({ item }: { item: Marks & { disabled?: boolean } }) {
  const { selected, allSelected, disabled } = item;
  const tint = AppTheme.labelTextActionColor;
  const isFull = selected && allSelected;
  const ground = disabled ? styles.disabled : isFull && { backgroundColor: tint, borderColor: tint };
  return (
    <View style={[styles.circle, ground]}>
      {selected && (isFull || disabled) && (
        <Image
          source={loadIcon('icon_choose_list_selected')}
          style={[styles.tick, disabled && styles.faint]}
          tintColor={disabled ? color.hint : color.white}
        />
      )}
      {selected && !isFull && !disabled && <View style={[styles.dot, { backgroundColor: tint }]} />}
    </View>
  );
}

const styles = StyleSheet.create({
  circle: {
    width: 16,
    height: 16,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderRadius: 8,
    borderColor: color.control,
    backgroundColor: color.white,
  },
  disabled: { backgroundColor: color.line },
  tick: { width: 10, height: 10 },
  faint: { opacity: 0.5 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
