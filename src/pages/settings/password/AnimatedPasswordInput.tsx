/*
 * Wraps a password input in a floating label. The label's position depends on two local states,
 * focus and whether there is text, while the caller follows the text through onChangeText.
 */
import { useState } from 'react';
import { type StyleProp, StyleSheet, type TextStyle, View } from 'react-native';
import { space } from '#/core/tokens';
import { FloatingField } from '#/widgets/inputs/FloatingField';
import { TextInputPassword } from '#/widgets/inputs/TextInputs';

interface Props {
  defaultValue?: string;
  /** The label, which is shown inside the field until it is used. */
  animateText?: string;
  /**
   * Also receives "\n" when the submit key is pressed, so callers must tell it apart from typed
   * text.
   */
  onChangeText?: (text: string) => void;
  textStyle?: StyleProp<TextStyle>;
}

export function AnimatedPasswordInput({ defaultValue = '', animateText = '', onChangeText, textStyle }: Props) {
  // This copy only tells the label whether the field is filled. The input itself is given
  // defaultValue.
  const [text, setText] = useState(defaultValue);
  const [focused, setFocused] = useState(false);
  return (
    <FloatingField label={animateText} focused={focused} filled={!!text}>
      <View style={styles.input}>
        <TextInputPassword
          value={defaultValue}
          placeholder=""
          inputStyle={textStyle}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          onChangeText={(next) => {
            // Storing "\n" would replace the typed text here and make an empty field count as
            // filled.
            if (next !== '\n') setText(next);
            onChangeText?.(next);
          }}
        />
      </View>
    </FloatingField>
  );
}

const styles = StyleSheet.create({ input: { marginTop: 12, marginHorizontal: space.row } });
