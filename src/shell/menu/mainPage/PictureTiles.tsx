/*
 * Lays out menu entries as a wrapping row of tiles and reports a tap with the whole entry, leaving
 * it to the caller to open it. BaseMainPage uses it both for sections without a view and as the
 * substitute for a web module not yet reached.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { space } from '#/core/tokens';
import { loadIcon } from '#/widgets/icons/icons';
import { SectionItemView } from '#/widgets/menuItems/SectionItemView';
import { useTileWidth } from '#/widgets/menuItems/tileWidth';
import type { MenuEntry } from '../menuTypes';

interface Props {
  entries: MenuEntry[];
  onPress: (entry: MenuEntry) => void;
}

/** The entries of a section that has no view of its own. An entry without a picture shows its name. */
export function PictureTiles({ entries, onPress }: Props) {
  const side = useTileWidth();
  return (
    <View style={styles.tiles}>
      {entries.map((entry) => {
        // No fallback icon is passed here, because a missing picture is what selects the tile with
        // the name.
        const picture = loadIcon(entry.icon);
        const open = () => onPress(entry);
        if (!picture) {
          const tile = { icon: 'icon_app_default', title: entry.name, numberOfLines: 2 };
          return <SectionItemView key={entry.id} {...tile} onPress={open} />;
        }
        // The picture is the tile's only visible content, so the label gives screen readers the
        // name.
        return (
          <Pressable
            key={entry.id}
            role="button"
            aria-label={entry.name}
            style={({ pressed }) => [{ width: side, height: side }, pressed && styles.pressed]}
            onPress={open}
          >
            <Image source={picture} style={styles.picture} resizeMode="contain" />
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The picture fills the square that the Pressable sets, and contain keeps its proportions.
 */
const styles = StyleSheet.create({
  tiles: { flexDirection: 'row', flexWrap: 'wrap', marginBottom: space.card, paddingHorizontal: 12 },
  picture: { flex: 1 },
  pressed: { opacity: 0.5 },
});
