/*
 * Draws a dot or a capsule with a number. The type is checked first, so a dot appears even with a
 * count of 0.
 */
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color, font, size } from '#/core/tokens';
import { AppText } from './AppText';

interface Props {
  count?: number;
  type?: 'dot' | 'capsule';
  style?: StyleProp<ViewStyle>;
}

/** A badge with a number, or a dot. Shows nothing if the number is 0. */
export function Badge({ count = 0, type = 'capsule', style }: Props) {
  if (type === 'dot') return <View style={[styles.dot, style]} />;
  // Covers a missing count, which defaults to 0, and negative ones.
  if (count <= 0) return null;
  // 99 stays "99" and 100 becomes "99+". The text does not grow with the system's size, as the
  // capsule's height is fixed.
  return (
    <View style={[styles.capsule, style]}>
      <AppText maxFontSizeMultiplier={1} style={styles.text}>
        {count > 99 ? '99+' : count}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  dot: { width: 8, height: 8, borderRadius: 4, backgroundColor: color.badgeDot },
  capsule: {
    minWidth: size.badge,
    height: size.badge,
    paddingHorizontal: 5,
    borderRadius: size.badge / 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: color.badge,
  },
  text: { color: color.white, fontSize: font.note, lineHeight: 16 },
});
