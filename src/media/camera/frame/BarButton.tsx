/*
 * Wraps a label or other content in a pressable area that turns with the device through
 * `OrientationRotateView`, and fades it while it is pressed or disabled.
 */
import type { ReactNode } from 'react';
import { Pressable, StyleSheet } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { OrientationRotateView } from '../mark/OrientationRotateView';

interface Props {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  /** Shown instead of the label. */
  children?: ReactNode;
}

/** A button in one of the camera's bars, large enough for users with gloves. */
export function BarButton({ label, onPress, disabled, children }: Props) {
  // The label stays the accessible name even if children replace it on screen, as with the photo
  // count in `NextButton`.
  return (
    <Pressable
      role="button"
      aria-label={label}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [styles.button, (pressed || disabled) && styles.faint]}
    >
      <OrientationRotateView>{children ?? <AppText style={styles.text}>{label}</AppText>}</OrientationRotateView>
    </Pressable>
  );
}

/**
 * These are minimum sizes, so longer text widens the button instead of being cut off.
 */
const styles = StyleSheet.create({
  button: { minWidth: 64, minHeight: 56, alignItems: 'center', justifyContent: 'center' },
  faint: { opacity: 0.5 },
  text: { color: color.white, fontSize: font.value },
});
