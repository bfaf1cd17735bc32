/*
 * Turns each `AppEventUpdate` event into a banner that one animated value both times and moves.
 * The banner goes when the animation ends or the app is no longer active.
 */
import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color, font, radius, size } from '#/core/tokens';
import { on } from '#/platform/events';
import { onAppState } from '#/platform/shell';
import { AppText } from './AppText';
import { useNativeDriver } from './useAppearAnimation';

/**
 * Shows for about five seconds that something has ended in the background. It covers only the page's title, and nothing
 * that the user reads or taps.
 */
export function AppEventView() {
  const [messageText, setMessageText] = useState<string | null>(null);
  // Created once, so a new render does not replace the value that is being animated.
  const [run] = useState(() => new Animated.Value(0));
  const { top } = useSafeAreaInsets();

  useEffect(() => {
    const hide = () => {
      run.stopAnimation();
      setMessageText(null);
    };
    const stopEvents = on('AppEventUpdate', (text) => {
      // Also ends a running animation, whose callback then gets `finished` false and cannot hide
      // the new message. At 0.1 the banner is already in place.
      run.setValue(0.1);
      setMessageText(String(text ?? ''));
      Animated.timing(run, { toValue: 1, duration: 5000, useNativeDriver }).start(({ finished }) => finished && hide());
    });
    const stopStates = onAppState((state) => state !== 'active' && hide());
    return () => {
      stopEvents();
      stopStates();
      // The callback gets `finished` false here too, so no state is set after unmounting.
      run.stopAnimation();
    };
  }, [run]);

  if (messageText === null) return null;
  // Rests at 0 from 0.1 to 0.8, then slides up: 0.895 gives -80. The last step moves it far
  // outside the window.
  const translateY = run.interpolate({ inputRange: [0, 0.1, 0.8, 0.99, 1], outputRange: [-100, 0, 0, -160, -10000] });
  return (
    <Animated.View role="status" style={[styles.place, { top, transform: [{ translateY }] }]}>
      <AppText numberOfLines={2} style={styles.text}>
        {messageText}
      </AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  // Leaves the back button and the other buttons of the header visible.
  place: {
    position: 'absolute',
    left: size.target + 4,
    right: size.target + 4,
    height: size.header,
    alignItems: 'center',
    justifyContent: 'center',
    pointerEvents: 'none',
  },
  text: {
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderRadius: radius.toast,
    overflow: 'hidden',
    color: color.white,
    backgroundColor: color.banner,
    fontSize: font.body,
    textAlign: 'center',
  },
});
