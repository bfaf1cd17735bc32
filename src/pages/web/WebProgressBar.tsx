/*
 * Draws a thin line over the top edge of its parent, filled in proportion to `progress`: 0.4 gives
 * a width of 40%.
 */
import { StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';

/** The progress of loading a web page, from 0 to 1. */
export const WebProgressBar = ({ progress }: { progress: number }) => (
  <View role="progressbar" style={styles.track}>
    <View style={[styles.bar, { width: `${progress * 100}%`, backgroundColor: AppTheme.primaryColor }]} />
  </View>
);

/**
 * The track takes no touches, so what lies beneath it can still be tapped.
 */
const styles = StyleSheet.create({
  track: { position: 'absolute', top: 0, left: 0, right: 0, height: 2, pointerEvents: 'none' },
  bar: { height: 2 },
});
