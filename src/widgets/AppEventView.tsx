import { useEffect, useState } from 'react';
import { Animated, StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { color, font, size } from '#/core/tokens';
import { on } from '#/platform/events';
import { onAppState } from '#/platform/shell';
import { AppText } from './AppText';
import { useNativeDriver } from './useAppear';

/** Says below the header of every page that something ended in the background, for about five seconds. */
export function AppEventView() {
  const [messageText, setMessageText] = useState<string | null>(null);
  const [run] = useState(() => new Animated.Value(0));
  const { top } = useSafeAreaInsets();

  useEffect(() => {
    const hide = () => {
      run.stopAnimation();
      setMessageText(null);
    };
    const stopEvents = on('AppEventUpdate', (text) => {
      run.setValue(0.1);
      setMessageText(String(text ?? ''));
      Animated.timing(run, { toValue: 1, duration: 5000, useNativeDriver }).start(({ finished }) => finished && hide());
    });
    const stopStates = onAppState((state) => state !== 'active' && hide());
    return () => {
      stopEvents();
      stopStates();
      run.stopAnimation();
    };
  }, [run]);

  if (messageText === null) return null;
  const translateY = run.interpolate({ inputRange: [0, 0.1, 0.8, 0.99, 1], outputRange: [-100, 0, 0, -160, -10000] });
  return (
    <Animated.View role="status" style={[styles.banner, { top: top + size.header, transform: [{ translateY }] }]}>
      <AppText style={styles.text}>{messageText}</AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  banner: { position: 'absolute', left: 0, right: 0, backgroundColor: color.banner, pointerEvents: 'none' },
  text: { padding: 5, color: color.white, fontSize: font.body, textAlign: 'center' },
});
