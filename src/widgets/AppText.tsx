import { StyleSheet, Text, type TextProps } from 'react-native';
import { color, font, lineHeight, maxFontScale } from '#/core/tokens';

/** The text component of the whole client. It follows the system's text size up to a limit. */
export function AppText({ style, ...rest }: TextProps) {
  const { fontSize = font.body } = StyleSheet.flatten(style) ?? {};
  return (
    <Text
      // Level 2 by default. Titles of pages set level 1 themselves.
      aria-level={rest.role === 'heading' ? 2 : undefined}
      maxFontSizeMultiplier={maxFontScale}
      {...rest}
      style={[{ color: color.text, fontSize, lineHeight: lineHeight(fontSize) }, style]}
    />
  );
}
