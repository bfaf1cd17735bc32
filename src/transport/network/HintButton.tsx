/*
 * Draws a pressable button with centred text, in one of three colour looks chosen by `type`.
 * `HintButton` picks the look on each render, and `Pressable` then switches between its two
 * backgrounds while a finger is down.
 */
import { Pressable, StyleSheet } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props {
  text: string;
  onClick: () => void;
  type?: 'light' | 'gray' | 'white';
}

/**
 * Functions, so that the colours are read at each render: if a value of `AppTheme` changes after
 * this module has loaded, the next render uses it.
 */
const looks = {
  light: () => ({ face: AppTheme.btnPrimaryColor, pressed: AppTheme.btnPressedColor, text: color.white }),
  gray: () => ({ face: color.line, pressed: color.lineDay, text: color.textSecond }),
  white: () => ({ face: color.white, pressed: color.line, text: color.black }),
};

export function HintButton({ text, onClick, type = 'light' }: Props) {
  const look = looks[type]();
  return (
    <Pressable
      role="button"
      onPress={onClick}
      style={({ pressed }) => [
        styles.button,
        { backgroundColor: pressed ? look.pressed : look.face },
        pressed && styles.pressed,
      ]}
    >
      <AppText style={[styles.text, { color: look.text }]}>{text}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    height: size.button,
    borderRadius: radius.button,
    paddingHorizontal: 24,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { borderRadius: radius.card },
  text: { fontSize: font.value },
});
