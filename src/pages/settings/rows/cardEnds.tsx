import { StyleSheet, View } from 'react-native';
import { color, radius } from '#/core/tokens';

/** The rounded ends of a card, above and below its rows. */
export const TopRadiusItemView = () => <View style={[styles.end, styles.top]} />;
export const BottomRadiusItemView = () => <View style={[styles.end, styles.bottom]} />;

/** The space between cards. */
export const SpaceItemViewV6 = () => <View style={styles.space} />;

const corner = radius.settingsCard;

const styles = StyleSheet.create({
  end: { width: '100%', height: 12, backgroundColor: color.row },
  space: { height: 24 },
  top: { borderTopLeftRadius: corner, borderTopRightRadius: corner },
  bottom: { borderBottomLeftRadius: corner, borderBottomRightRadius: corner },
});
