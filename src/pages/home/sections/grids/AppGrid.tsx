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

/** Apps in as many rows as they need. Each opens with a tap, and its menu makes it a favourite. */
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

const styles = StyleSheet.create({ rows: { flexDirection: 'row', flexWrap: 'wrap' } });
