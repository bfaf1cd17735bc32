import type { Ref } from 'react';
import { TextInput, type TextInputProps } from 'react-native';
import { color, maxFontScale } from '#/core/tokens';
import { styles } from './styles';

interface Props extends Omit<TextInputProps, 'onChangeText'> {
  ref?: Ref<TextInput>;
  /** Hears the return key as a change to a single line feed; the text itself stays. */
  onChangeText: (text: string) => void;
}

/** One line of plain text: what all inputs of the login and account pages have in common. */
export function LineInput({ onChangeText, style, ...rest }: Props) {
  return (
    <TextInput
      aria-label={rest.placeholder}
      autoCapitalize="none"
      autoCorrect={false}
      maxFontSizeMultiplier={maxFontScale}
      placeholderTextColor={color.hint}
      underlineColorAndroid="transparent"
      {...rest}
      style={[styles.style_user_input, style]}
      onChangeText={(text) => onChangeText(text ?? '')}
      onSubmitEditing={() => onChangeText('\n')}
    />
  );
}
