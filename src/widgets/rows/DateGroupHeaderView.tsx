import { memo } from 'react';
import { StyleSheet, View } from 'react-native';
import { color, font, space } from '#/core/tokens';
import { AppText } from '../AppText';

/** The heading between the days of a list. */
export const DateGroupHeaderView = memo(function DateGroupHeaderView({ text }: { text: string }) {
  if (!text) return <View style={styles.gap} />;
  return (
    <View style={styles.row}>
      <View style={styles.line} />
      <AppText style={styles.text}>{text}</AppText>
      <View style={styles.line} />
    </View>
  );
});

const styles = StyleSheet.create({
  gap: { height: 10 },
  row: { minHeight: 40, flexDirection: 'row', alignItems: 'center', paddingHorizontal: space.row },
  line: { flex: 1, height: StyleSheet.hairlineWidth, backgroundColor: color.lineDay },
  text: { marginHorizontal: 12, color: color.hint, fontSize: font.body },
});
