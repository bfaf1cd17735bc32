import { StyleSheet, View } from 'react-native';
import { color, space } from '#/core/tokens';

export type SeparatorKind = 'none' | 'full' | 'indent';

/** The line above or below a row. */
export function SeparatorItem({ type }: { type?: SeparatorKind }) {
  if (type === 'full') return <View style={styles.full} />;
  if (type !== 'indent') return null;
  return (
    <View style={styles.ground}>
      <View style={styles.indented} />
    </View>
  );
}

const styles = StyleSheet.create({
  full: { height: 1, backgroundColor: color.line },
  ground: { backgroundColor: color.row, paddingLeft: space.row },
  indented: { height: 1, backgroundColor: color.lineIndented },
});
