import { type ReactNode, useEffect, useState } from 'react';
import { Animated, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { useNativeDriver } from '../useAppearAnimation';
import { FieldLabel } from './FieldLabel';

/** Animates to 1 while `on` is true, and back to 0 afterwards. */
function useSwitch(on: boolean, duration: number): Animated.Value {
  const [value] = useState(() => new Animated.Value(on ? 1 : 0));
  useEffect(() => {
    Animated.timing(value, { toValue: on ? 1 : 0, duration, useNativeDriver }).start();
  }, [value, on, duration]);
  return value;
}

interface Props {
  label: string;
  focused: boolean;
  /** The field contains text, so its label moves up. */
  filled: boolean;
  /** Makes the line below red. */
  error?: boolean;
  children: ReactNode;
}

/** A field whose label moves above the text when the field is used. The line below shows the focus. */
export function FloatingField({ label, focused, filled, error, children }: Props) {
  const raised = useSwitch(focused || filled, 200);
  const underlined = useSwitch(focused, focused ? 200 : 0);
  const transform = [
    { translateY: raised.interpolate({ inputRange: [0, 1], outputRange: [38, 0] }) },
    { scale: raised.interpolate({ inputRange: [0, 1], outputRange: [font.body / font.note, 1] }) },
  ];
  return (
    <View>
      <Animated.Text aria-hidden style={[styles.label, { transform }]}>
        {label}
      </Animated.Text>
      <FieldLabel value={label}>{children}</FieldLabel>
      <View style={[styles.track, error && styles.error]}>
        <Animated.View
          style={[styles.underline, { backgroundColor: AppTheme.primaryColor, transform: [{ scaleX: underlined }] }]}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  label: {
    alignSelf: 'flex-start',
    marginHorizontal: 20,
    color: color.textSecond,
    fontSize: font.note,
    transformOrigin: 'left',
    pointerEvents: 'none',
  },
  track: { height: 1, marginHorizontal: 20, backgroundColor: color.lineDay },
  error: { backgroundColor: color.errorText },
  underline: { position: 'absolute', left: 0, right: 0, bottom: 0, height: 2 },
});
