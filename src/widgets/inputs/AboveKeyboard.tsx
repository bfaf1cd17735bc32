import { type ReactNode, useEffect, useRef, useState } from 'react';
import { Keyboard, type KeyboardEvent, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useLatest } from '#/platform/useLatest';

/** Android reports its keyboard only after it has appeared. Older versions have reduced the window by then. */
const changes = ['keyboardWillChangeFrame', 'keyboardDidShow', 'keyboardDidHide'] as const;

/** A container that ends at the upper edge of the keyboard, whether or not the system reduces the window itself. */
export function AboveKeyboard({ style, children }: { style?: StyleProp<ViewStyle>; children: ReactNode }) {
  const place = useRef<View>(null);
  const keyboardTop = useRef(Number.POSITIVE_INFINITY);
  const [covered, setCovered] = useState(0);
  const measure = () => {
    if (keyboardTop.current === Number.POSITIVE_INFINITY) setCovered(0);
    else {
      place.current?.measureInWindow((_x, y, _width, height) => {
        setCovered(Math.max(0, y + height - keyboardTop.current));
      });
    }
  };
  const latest = useLatest(measure);
  useEffect(() => {
    const follow = (isShown: boolean) => (event: KeyboardEvent) => {
      const { screenY, height } = event.endCoordinates;
      keyboardTop.current = isShown && height > 0 ? screenY : Number.POSITIVE_INFINITY;
      Keyboard.scheduleLayoutAnimation(event);
      latest.current();
    };
    const watches = changes.map((change) => Keyboard.addListener(change, follow(change !== 'keyboardDidHide')));
    return () => {
      for (const watch of watches) watch.remove();
    };
  }, []);
  return (
    <View ref={place} style={[styles.place, style, covered > 0 && { paddingBottom: covered }]} onLayout={measure}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({ place: { flex: 1 } });
