import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props {
  text: string;
  /** The colour of the state, which the header above shares. */
  tint: string;
  /** Stands behind the state. */
  children?: ReactNode;
}

/** Says at the head of a record's page in which state the record is. */
export const StateBand = ({ text, tint, children }: Props) => (
  <View style={styles.band}>
    <View style={[styles.ground, { backgroundColor: tint }]} />
    <AppText style={styles.state}>{t(text)}</AppText>
    {children}
  </View>
);

const styles = StyleSheet.create({
  band: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: space.row },
  // As wide as the header, however narrow the page's column is.
  ground: { position: 'absolute', top: 0, bottom: 0, left: '-100%', right: '-100%' },
  state: { color: color.white, fontSize: 24, fontWeight: 'bold' },
});
