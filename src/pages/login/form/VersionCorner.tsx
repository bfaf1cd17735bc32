import { useEffect, useRef } from 'react';
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { BASE_CONFIG } from '#/core/env';
import { storage } from '#/core/session';
import { font } from '#/core/tokens';
import { platformName } from '#/platform/client';
import { AppText } from '#/widgets/AppText';

const WINDOW = 4000;
const TAPS = 8;

/** The version in the corner. Eight taps on it within four seconds open the page for trials. */
export function VersionCorner({ style }: { style: StyleProp<ViewStyle> }) {
  const taps = useRef(0);
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(timer.current), []);

  const count = () => {
    taps.current += 1;
    timer.current ??= setTimeout(() => {
      const opens = taps.current >= TAPS;
      taps.current = 0;
      timer.current = undefined;
      if (opens) storage.pushNext(null, 'PortalDemoPage');
    }, WINDOW);
  };

  const { APP_VERSION, BUILD_DATE } = BASE_CONFIG;
  return (
    <Pressable style={[styles.corner, style]} tabIndex={-1} onPress={count}>
      <AppText style={styles.text}>{` v${APP_VERSION} ${platformName === 'web' ? BUILD_DATE : ''}`}</AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  corner: { position: 'absolute', left: 0, paddingRight: 40, paddingBottom: 40 },
  text: { color: 'rgba(255, 255, 255, 0.8)', fontSize: font.tag },
});
