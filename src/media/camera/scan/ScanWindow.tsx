/*
 * Covers the camera's picture with a shade that leaves a square open, and moves a line up and down
 * in it for as long as the component is mounted. The cover ignores touches, so they reach what
 * lies below.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

const SIDE = 200;
const SWEEP = 1500;

/** The clear area over the camera's picture where the code belongs, with a moving line. */
export function ScanWindow({ hint = t('将二维码放入框内，即可自动扫描') }: { hint?: string }) {
  // Kept in state so that every render uses the same value and the effect does not restart the
  // sweep.
  const [line] = useState(() => new Animated.Value(-2));
  useEffect(() => {
    const moveTo = (toValue: number) =>
      Animated.timing(line, { toValue, duration: SWEEP, easing: Easing.linear, useNativeDriver: true });
    // One round takes 3 seconds, 1.5 down and 1.5 up. At both ends the line lies outside the
    // window's content and is clipped by its hidden overflow.
    const sweep = Animated.loop(Animated.sequence([moveTo(SIDE), moveTo(-1)]));
    sweep.start();
    // Without this, the endless loop would run on after the window has gone.
    return () => sweep.stop();
  }, [line]);
  return (
    <View style={styles.cover}>
      <View style={styles.shade} />
      <View style={styles.middle}>
        <View style={styles.shade} />
        <View style={[styles.window, { borderColor: AppTheme.imageTintColor }]}>
          <Animated.View
            style={[styles.line, { backgroundColor: AppTheme.imageTintColor, transform: [{ translateY: line }] }]}
          />
        </View>
        <View style={styles.shade} />
      </View>
      <View style={[styles.shade, styles.below]}>
        <AppText style={styles.hint}>{hint}</AppText>
      </View>
    </View>
  );
}

/**
 * The shades share the remaining space equally, which centres the window: on a cover 800 high, 300
 * remain above and below it.
 */
const styles = StyleSheet.create({
  cover: { ...StyleSheet.absoluteFill, pointerEvents: 'none' },
  shade: { flex: 1, backgroundColor: color.dialogLayer },
  middle: { height: SIDE, flexDirection: 'row' },
  window: { width: SIDE, borderWidth: 1, overflow: 'hidden' },
  line: { height: 1 },
  below: { alignItems: 'center', paddingTop: 20, paddingHorizontal: 20 },
  hint: { color: color.white, fontSize: font.body, textAlign: 'center' },
});
