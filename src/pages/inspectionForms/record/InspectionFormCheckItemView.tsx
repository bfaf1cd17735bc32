import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, font } from '#/core/tokens';
import type { CheckItem } from '#/services/inspectionForms';
import { AppText } from '#/widgets/AppText';
import { CheckIcon } from '#/widgets/icons/CheckIcon';

interface Props {
  item: CheckItem;
  selected: boolean;
  /** Without this callback, the item is read-only. */
  onSelectChange?: (selected: boolean) => void;
  style?: StyleProp<ViewStyle>;
}

/** An item that a procedure checks, with its check mark. */
export function InspectionFormCheckItemView({ item, selected, onSelectChange, style }: Props) {
  const face = (
    <>
      <CheckIcon selected={selected} />
      <AppText style={styles.name}>{item.itemName}</AppText>
    </>
  );
  if (!onSelectChange) return <View style={[styles.shown, style]}>{face}</View>;
  return (
    <Pressable
      role="checkbox"
      aria-checked={selected}
      style={({ pressed }) => [styles.row, style, pressed && styles.pressed]}
      onPress={() => onSelectChange(!selected)}
    >
      {face}
    </Pressable>
  );
}

const line = { flexDirection: 'row', alignItems: 'center', gap: 8 } as const;

const styles = StyleSheet.create({
  row: { ...line, minHeight: 56, outlineOffset: -2 },
  shown: { ...line, minHeight: 32 },
  pressed: { backgroundColor: color.line },
  name: { flex: 1, color: color.text, fontSize: font.title },
});
