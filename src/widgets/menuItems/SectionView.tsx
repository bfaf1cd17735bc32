import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { color } from '#/core/tokens';

interface Props {
  /** A view above the tiles. */
  title?: ReactNode;
  children?: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The card that contains the tiles of a menu group, in as many rows as necessary. */
export const SectionView = ({ title, children, style }: Props) => (
  <View style={[styles.card, style]}>
    {title}
    <View style={styles.tiles}>{children}</View>
  </View>
);

const styles = StyleSheet.create({
  card: { backgroundColor: color.white },
  tiles: { flexDirection: 'row', flexWrap: 'wrap' },
});
