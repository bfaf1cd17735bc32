/*
 * Draws a filled button and passes its taps through `callOnceInInterval`, which gets a key that
 * decides which buttons share a pause.
 */
import { useId } from 'react';
import { type GestureResponderEvent, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { AppText } from '../AppText';
import { TouchTarget } from '../TouchTarget';
import { callOnceInInterval } from '../touches';

interface Props {
  text: string;
  onPress: (event: GestureResponderEvent) => void;
  /** Called at each render. */
  isDisabled: () => boolean;
  /** Only a double tap on this button is ignored. By default, all buttons of this type share one pause. */
  callOnce?: boolean;
  /**
   * Applied before the button's own styles, so it can add a margin but cannot change the padding,
   * minimum height or background.
   */
  style?: StyleProp<ViewStyle>;
}

/** The wide main button at the bottom of a form. */
export function ActionButton({ text, onPress, isDisabled, callOnce, style }: Props) {
  // A changed answer shows only after the parent renders again, since nothing here watches for it.
  const disabled = isDisabled();
  const id = useId();
  const ground = { backgroundColor: disabled ? color.buttonDisabled : AppTheme.btnPrimaryColor };
  const pressedGround = { backgroundColor: AppTheme.btnPressedColor };
  // Half of the missing height is added above and half below, so that the touch area reaches
  // `size.target`.
  return (
    <TouchTarget
      reach={{ y: (size.target - size.button) / 2 }}
      role="button"
      disabled={disabled}
      style={({ pressed }) => [style, styles.button, ground, pressed && [styles.pressed, pressedGround]]}
      onPress={(event) => {
        event?.preventDefault();
        // With `callOnce`, the key is the id of this instance. Otherwise it is one constant for
        // all instances.
        callOnceInInterval(event, () => onPress(event), callOnce ? id : 'ActionButton');
      }}
    >
      <AppText style={styles.text}>{text}</AppText>
    </TouchTarget>
  );
}

const styles = StyleSheet.create({
  button: {
    paddingHorizontal: 16,
    paddingVertical: 6,
    minHeight: size.button,
    borderRadius: radius.button,
    alignItems: 'center',
    justifyContent: 'center',
  },
  pressed: { boxShadow: '0 2px 6px rgba(0, 0, 0, 0.3)' },
  text: { color: color.white, fontSize: font.value, textAlign: 'center' },
});
