import { StyleSheet, View } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';
import { barHeights, ROOM } from './barHeights';
import type { Figure } from './Figures';

/** Numbers as bars, each with its value above and its name below. */
export function Bars({ figures }: { figures: readonly Figure[] }) {
  const heights = barHeights(figures.map(({ value }) => Number(value)));
  return (
    <View style={styles.row}>
      {figures.map(({ caption, value, tint }, index) => (
        <View key={caption} style={styles.figure}>
          <View style={styles.room}>
            <AppText style={styles.value}>{value}</AppText>
            <View style={[styles.bar, { height: heights[index], backgroundColor: tint }]} />
          </View>
          <AppText style={styles.caption}>{caption}</AppText>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingVertical: 12 },
  figure: { flex: 1, alignItems: 'center', gap: 6 },
  room: { minHeight: ROOM + 24, alignItems: 'center', justifyContent: 'flex-end', gap: 4 },
  value: { color: color.text, fontSize: font.body, fontWeight: 'bold' },
  bar: { width: 12, borderTopLeftRadius: 6, borderTopRightRadius: 6 },
  caption: { color: color.textSecond, fontSize: font.note },
});
