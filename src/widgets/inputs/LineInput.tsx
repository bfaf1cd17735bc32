import { type Ref, useContext } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { color, maxFontScale } from '#/core/tokens';
import { FieldLabel } from './FieldLabel';
import { styles } from './styles';

interface Props extends Omit<TextInputProps, 'onChangeText'> {
  ref?: Ref<TextInput>;
  /** Hears the return key as a change to a single line feed; the text itself stays. */
  onChangeText: (text: string) => void;
}

/** One line of plain text: what all inputs of the login and account pages have in common. */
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
      // In a field with a line below, the line shows the focus.
      style={[styles.style_user_input, !!label && { outlineWidth: 0 }, style]}
      onChangeText={(text) => onChangeText(text ?? '')}
      onSubmitEditing={() => onChangeText('\n')}
    />
  );
}
