/*
 * Lays out menu entries as tiles in wrapping rows. The tile width comes from `useTileLayout`, the
 * hook from which `PagedAppGridView` also takes its page width and columns, so both agree on what
 * fits in a row. `FavouriteMenu` hands each tile the function that the tile calls on a long press.
 */
import { StyleSheet, View } from 'react-native';
import { type MenuEntry, type MenuNavigation, useItemEntry } from '#/shell/menu';
import { AppTile } from '#/shell/menu/tiles/AppTile';
import { useTileLayout } from '#/shell/menu/tiles/tileLayout';
import { FavouriteMenu } from '../favourites/FavouriteMenu';

interface Props {
  entries: MenuEntry[];
  navigation?: MenuNavigation;
  defaultIcon?: string;
}

/** A grid of apps. A press opens an app; its menu adds it to the favourites. */
export function AppGrid({ entries, navigation, defaultIcon }: Props) {
  const { tileWidth } = useTileLayout();
  const openEntry = useItemEntry();
  return (
    <View style={styles.rows}>
      {entries.map((item) => (
        <FavouriteMenu key={item.id} item={item}>
          {(openMenu) => (
            <AppTile
              {...{ item, defaultIcon }}
              width={tileWidth}
              onPress={() => openEntry(item, { navigation })}
              onLongPress={openMenu}
            />
          )}
        </FavouriteMenu>
      ))}
    </View>
  );
}

/**
 * No column count is set: a row breaks where the next tile no longer fits.
 */
const styles = StyleSheet.create({ rows: { flexDirection: 'row', flexWrap: 'wrap' } });
