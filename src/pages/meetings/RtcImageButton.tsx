/*
 * Draws an icon with its title below, and routes presses through `callOnceInInterval` instead of
 * calling `onPress` directly.
 */
import { useId } from 'react';
import { Image, Pressable, StyleSheet } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';
import { callOnceInInterval } from '#/widgets/touches';

interface Props {
  icon: string;
  /**
   * Serves as both the visible text and the accessible name, so a caller that changes it, as for
   * muting, updates both.
   */
  title: string;
  disabled?: boolean;
  onPress: () => void;
}

/** A button over the picture of a meeting, large enough for users with gloves. */
export function RtcImageButton({ icon, title, disabled, onPress }: Props) {
  // Unique for each button instance and stable across renders, so presses of different buttons can
  // be told apart even if their titles are equal.
  const id = useId();
  return (
    <Pressable
      role="button"
      aria-label={title}
      disabled={disabled}
      style={({ pressed }) => [styles.button, (pressed || disabled) && styles.faint]}
      onPress={(event) => callOnceInInterval(event, onPress, id)}
    >
      <Image source={loadIcon(icon)} style={styles.icon} />
      <AppText numberOfLines={2} style={styles.title}>
        {title}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: { minWidth: 64, minHeight: 64, alignItems: 'center', justifyContent: 'center', gap: 4, paddingHorizontal: 4 },
  faint: { opacity: 0.4 },
  icon: { width: 28, height: 28 },
  title: { fontSize: font.note, color: color.white, textAlign: 'center' },
});
