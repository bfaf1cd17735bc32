/*
 * Lays out menu entries as square picture tiles in wrapping rows and hands a pressed entry to its
 * caller.
 */
import { Image, Pressable, StyleSheet, useWindowDimensions, View } from 'react-native';
import { loadIcon } from '#/widgets/icons';
import type { MenuEntry } from '../records';

interface Props {
  entries: MenuEntry[];
  onPress: (entry: MenuEntry) => void;
}

/** The entries of a section without a view of its own. */
export function PictureTiles({ entries, onPress }: Props) {
  // The 24 is the row's padding of 12 on both sides, so a window 360 wide gives tiles of 112, and
  // from 414 up they stay at 130. Change it together with the padding in the styles below.
  const side = Math.min((useWindowDimensions().width - 24) / 3, 130);
  return (
    <View style={styles.tiles}>
      {entries.map((entry) => (
        <Pressable
          key={entry.id}
          role="button"
          aria-label={entry.name}
          style={({ pressed }) => [{ width: side, height: side }, pressed && styles.pressed]}
          onPress={() => onPress(entry)}
        >
          <Image
            source={loadIcon(entry.icon, loadIcon('icon_app_default'))}
            style={styles.picture}
            resizeMode="contain"
          />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: 12 },
  picture: { flex: 1 },
  pressed: { opacity: 0.5 },
});
