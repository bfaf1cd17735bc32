import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { color, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';

interface Props {
  text: string;
  /** Colour of the state. The header above has the same colour. */
  tint: string;
  /** Shown after the state. */
  children?: ReactNode;
}

/** Shows the record's state at the top of its page. */
export const StateBand = ({ text, tint, children }: Props) => (
  <View style={styles.band}>
    <View style={[styles.ground, { backgroundColor: tint }]} />
    <AppText style={styles.state}>{t(text)}</AppText>
    {children}
  </View>
);

const styles = StyleSheet.create({
  band: { minHeight: 64, flexDirection: 'row', alignItems: 'center', gap: 10, paddingHorizontal: space.row },
  // Fills the width of the window even if the page's column is narrower.
  ground: { position: 'absolute', top: 0, bottom: 0, left: '-100%', right: '-100%' },
  state: { color: color.white, fontSize: 24, fontWeight: 'bold' },
});
