import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, radius } from '#/core/tokens';
import { FloatingField } from '#/widgets/FloatingField';

interface Props {
  /** Floats above the input; without one the input has its placeholder in a box. */
  label?: string;
  filled: boolean;
  children: (focusEvents: { onFocus: () => void; onBlur: () => void }) => ReactNode;
}

export function Field({ label, filled, children }: Props) {
  const [focused, setFocused] = useState(false);
  const input = children({ onFocus: () => setFocused(true), onBlur: () => setFocused(false) });
  if (label) {
    return (
      <FloatingField label={label} focused={focused} filled={filled}>
        <View style={styles.underLabel}>{input}</View>
      </FloatingField>
    );
  }
  return <View style={[styles.box, focused && { borderColor: AppTheme.primaryColor }]}>{input}</View>;
}

const styles = StyleSheet.create({
  underLabel: { marginHorizontal: 20 },
  box: {
    paddingHorizontal: 14,
    paddingVertical: 5,
    borderWidth: 1,
    borderColor: color.lineDay,
    borderRadius: radius.card,
    backgroundColor: color.white,
  },
});
