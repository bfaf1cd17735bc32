/*
 * Shows the entries of a section as cards that share a row in pairs where the width allows it. A
 * press goes through `useItemEntry`, together with the caller's `onItemPress`, which the portal
 * sections use to switch organisations.
 */
import { StyleSheet, View } from 'react-native';
import { type OpenOptions, type SectionViewProps, useItemEntry } from '#/shell/menu';
import { SectionCard } from '#/shell/menu/tiles/SectionCard';
import { useTileLayout } from '#/shell/menu/tiles/tileLayout';
import { SectionDoubleItemView } from '#/widgets/menuItems/SectionDoubleItemView';

const gap = 12;
const padding = 6;
const narrowest = 130;

/** The entries of a section as wide cards in two columns. */
export function SectionDoubleItemsView({
  menuItem,
  navigation,
  onItemPress,
}: SectionViewProps & Pick<OpenOptions, 'onItemPress'>) {
  const { rowWidth } = useTileLayout();
  const openEntry = useItemEntry();
  if (!menuItem) return null;
  // Half of what remains after the padding and the gap: a row of 360 gives (360 - 12 - 12) / 2 =
  // 168. Below 284 the minimum of 130 applies; two cards then no longer fit side by side and wrap
  // into one column.
  const cardWidth = Math.max((rowWidth - 2 * padding - gap) / 2, narrowest);
  return (
    <SectionCard section={menuItem}>
      <View style={styles.cards}>
        {menuItem.children.map((item) => (
          <SectionDoubleItemView
            key={item.id}
            item={item}
            title={item.name}
            icon={item.icon || 'icon_main_app_default_small'}
            style={{ width: cardWidth }}
            onPress={() => openEntry(item, { navigation, onItemPress })}
          />
        ))}
      </View>
    </SectionCard>
  );
}

const styles = StyleSheet.create({
  cards: { flexDirection: 'row', flexWrap: 'wrap', gap, paddingHorizontal: padding, paddingBottom: gap },
});
