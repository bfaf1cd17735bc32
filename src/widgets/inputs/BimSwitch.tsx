/*
 * A switch drawn from two views, a track and a knob, inside a touch target. A tap changes the
 * local state first and then reports the new value, so the knob moves without waiting for the
 * parent.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { TouchTarget } from '../TouchTarget';
import { useEditableValue } from '../useEditableValue';

interface Props {
  value?: boolean;
  style?: StyleProp<ViewStyle>;
  /**
   * Optional: without it, a tap still moves the knob.
   */
  onValueChange?: (value: boolean) => void;
  /** Accessible name, which says what the switch controls. */
  label?: string;
}

/** Shows a tap at once, and keeps that state until `value` changes. */
export function BimSwitch({ value = false, style, onValueChange, label }: Props) {
  const [on, setOn] = useEditableValue(value);
  return (
    <TouchTarget
      reach={{ y: 8 }}
      role="switch"
      aria-checked={on}
      aria-label={label}
      style={style}
      onPress={(event) => {
        event.preventDefault();
        // `on` keeps its value until the next render, so the state set here and the value reported
        // below are the same.
        setOn(!on);
        onValueChange?.(!on);
      }}
    >
      <View style={[styles.track, on && { backgroundColor: AppTheme.btnPrimaryColor }]}>
        <View style={[styles.knob, on && styles.knobOn]} />
      </View>
    </TouchTarget>
  );
}

/**
 * The knob keeps a gap of 2 on every side. When on, it starts at 19 and ends at 19 + 24 = 43 of
 * the track's 45. Changing one of these sizes means adjusting `knobOn` too.
 */
const styles = StyleSheet.create({
  track: { width: 45, height: 28, borderRadius: 14, backgroundColor: '#E9E9E9' },
  knob: {
    position: 'absolute',
    top: 2,
    left: 2,
    width: 24,
    height: 24,
    borderRadius: 12,
    backgroundColor: color.white,
  },
  knobOn: { left: 19 },
});
