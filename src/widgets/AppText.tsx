import { StyleSheet, Text, type TextProps } from 'react-native';
import { color, font, lineHeight, maxFontScale } from '#/core/tokens';

/** Text as the whole client draws it: it follows the system's text size up to a limit, with room between the lines. */
export function AppText({ style, ...rest }: TextProps) {
  const { fontSize = font.body } = StyleSheet.flatten(style) ?? {};
  return (
    <Text
      // Titles of pages say that they are of the first level.
      aria-level={rest.role === 'heading' ? 2 : undefined}
      maxFontSizeMultiplier={maxFontScale}
      {...rest}
      style={[{ color: color.text, fontSize, lineHeight: lineHeight(fontSize) }, style]}
    />
  );
}
