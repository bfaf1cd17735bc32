import { StyleSheet, View } from 'react-native';
import { color, font } from '#/core/tokens';
import { AppText } from '../AppText';

export interface Figure {
  caption: string;
  value: number | string;
  /** Colour of the dot beside the caption, or of the bar. */
  tint?: string;
}

/** Numbers side by side, each with its caption below. */
export const Figures = ({ figures }: { figures: readonly Figure[] }) => (
  <View style={styles.row}>
    {figures.map(({ caption, value, tint }, index) => (
      <View key={caption} style={[styles.figure, index > 0 && styles.apart]}>
        <AppText style={styles.value}>{value}</AppText>
        <View style={styles.caption}>
          {!!tint && <View style={[styles.dot, { backgroundColor: tint }]} />}
          <AppText style={styles.text}>{caption}</AppText>
        </View>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', paddingVertical: 12 },
  figure: { flex: 1, alignItems: 'center', gap: 4, paddingHorizontal: 4 },
  apart: { borderLeftWidth: 1, borderColor: color.lineDay },
  value: { color: color.text, fontSize: 20, fontWeight: 'bold' },
  caption: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  dot: { width: 8, height: 8, borderRadius: 4 },
  text: { flexShrink: 1, color: color.textSecond, fontSize: font.note, textAlign: 'center' },
});
