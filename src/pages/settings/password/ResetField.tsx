/*
 * Lays out a label, an input with a coloured line and an optional error. The field keeps only the
 * focus. The caller renders the input with the props it is given and reports through filled
 * whether there is text.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { FieldLabel } from '#/widgets/inputs/FieldLabel';

/**
 * The rendered input must take over both handlers, or the label and the line would not follow the
 * focus.
 */
interface InputProps {
  placeholder: string;
  onFocus: () => void;
  onBlur: () => void;
}

interface Props {
  label: string;
  placeholder?: string;
  /**
   * Must follow the caller's text, as the field cannot see it. With a wrong false, the label would
   * vanish on blur although text is there.
   */
  filled: boolean;
  /** The error message below the field. */
  error?: string;
  /**
   * A function, because the input needs handlers that are created here.
   */
  children: (props: InputProps) => ReactNode;
}

/** A field that shows its label above the text once it is used. */
export function ResetField({ label, placeholder = label, filled, error, children }: Props) {
  const [focused, setFocused] = useState(false);
  // An error outranks the focus, so the line stays in the error colour while the user corrects the
  // text.
  const line = error ? color.errorText : focused ? AppTheme.primaryColor : color.lineDay;
  // Without a placeholder of its own, an empty field shows the label's text there, which is why
  // the label above can stay hidden until then.
  const input = {
    placeholder,
    onFocus: () => setFocused(true),
    onBlur: () => setFocused(false),
  };
  return (
    <View>
      <AppText aria-hidden style={[styles.label, !(focused || filled) && styles.hidden]}>
        {label}
      </AppText>
      <FieldLabel value={label}>
        <View style={[styles.input, { borderBottomColor: line }]}>{children(input)}</View>
      </FieldLabel>
      {!!error && (
        <AppText role="alert" style={styles.error}>
          {error}
        </AppText>
      )}
    </View>
  );
}

/**
 * The unused label is made transparent rather than removed, so it keeps its height and the input
 * does not jump on focus.
 */
const styles = StyleSheet.create({
  label: { color: color.textSecond, fontSize: font.note },
  hidden: { opacity: 0 },
  input: { borderBottomWidth: 1 },
  error: { marginTop: space.target / 2, color: color.errorText, fontSize: font.note },
});
