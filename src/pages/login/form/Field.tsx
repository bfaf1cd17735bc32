import { type ReactNode, useState } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, radius } from '#/core/tokens';
import { FloatingField } from '#/widgets/inputs/FloatingField';

interface Props {
  /** Shown above the input. Without a label, the input has a box and shows its placeholder. */
  label?: string;
  filled: boolean;
  children: (inputProps: InputProps) => ReactNode;
}

interface InputProps {
  onFocus: () => void;
  onBlur: () => void;
  inputStyle?: TextStyle;
}

export function Field({ label, filled, children }: Props) {
  const [focused, setFocused] = useState(false);
  const focusEvents = { onFocus: () => setFocused(true), onBlur: () => setFocused(false) };
  if (label) {
    return (
      <FloatingField label={label} focused={focused} filled={filled}>
        <View style={styles.underLabel}>{children(focusEvents)}</View>
      </FloatingField>
    );
  }
  const { primaryColor } = AppTheme;
  return (
    <View style={[styles.box, focused && { borderColor: primaryColor, boxShadow: `0 0 0 1px ${primaryColor}` }]}>
      {children({ ...focusEvents, inputStyle: styles.input })}
    </View>
  );
}

const styles = StyleSheet.create({
  /** The box shows the focus instead. */
  input: { outlineWidth: 0 },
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
