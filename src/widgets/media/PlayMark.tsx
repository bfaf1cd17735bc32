/*
 * Covers its parent with a faint dark veil and centres the icon on it.
 */
import { Image, StyleSheet, View } from 'react-native';
import { loadIcon } from '../icons/icons';

/** The play icon over the picture of a video. */
export const PlayMark = ({ size = 26 }: { size?: number }) => (
  <View style={styles.veil}>
    <Image source={loadIcon('icon_play')} style={{ width: size, height: size }} />
  </View>
);

/**
 * The veil takes no touches, so a tap on it reaches the tile or button that contains it.
 */
const styles = StyleSheet.create({
  veil: {
    ...StyleSheet.absoluteFill,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0, 0, 0, 0.1)',
    pointerEvents: 'none',
  },
});
