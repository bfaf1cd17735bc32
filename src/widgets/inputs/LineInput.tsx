import { type Ref, useContext } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { color, maxFontScale } from '#/core/tokens';
import { FieldLabel } from './FieldLabel';
import { styles } from './styles';

interface Props extends Omit<TextInputProps, 'onChangeText'> {
  ref?: Ref<TextInput>;
  /** The return key is reported as a single line feed. The text itself does not change. */
  onChangeText: (text: string) => void;
}

/** A single-line text input, the base of all inputs on the login and account pages. */
export function LineInput({ onChangeText, style, ...rest }: Props) {
  const label = useContext(FieldLabel);
  return (
    <TextInput
      aria-label={label || rest.placeholder}
      autoCapitalize="none"
      autoCorrect={false}
      maxFontSizeMultiplier={maxFontScale}
      placeholderTextColor={color.hint}
      underlineColorAndroid="transparent"
      {...rest}
      // If there is a line below the field, it already shows the focus.
      style={[styles.style_user_input, !!label && { outlineWidth: 0 }, style]}
      onChangeText={(text) => onChangeText(text ?? '')}
      onSubmitEditing={() => onChangeText('\n')}
    />
  );
}
