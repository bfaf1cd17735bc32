/*
 * Draws the section's name as a heading above `PictureTiles`, without the `SectionCard` that the
 * other sections here use, and opens a pressed entry with the page's navigation.
 */
import { StyleSheet, View } from 'react-native';
import { color, font } from '#/core/tokens';
import { type SectionViewProps, useItemEntry } from '#/shell/menu';
import { PictureTiles } from '#/shell/menu/mainPage/PictureTiles';
import { AppText } from '#/widgets/AppText';

/** The entries of a section as pictures. */
export function SectionMiddleItemsView({ menuItem, navigation }: SectionViewProps) {
  const openEntry = useItemEntry();
  // Follows the hook, which has to run at each render, even without a menu item.
  if (!menuItem) return null;
  return (
    <View>
      <AppText role="heading" style={styles.title}>
        {menuItem.name}
      </AppText>
      <PictureTiles entries={menuItem.children} onPress={(entry) => openEntry(entry, { navigation })} />
    </View>
  );
}

const styles = StyleSheet.create({
  title: { padding: 12, color: color.textStrong, fontSize: font.value, fontWeight: 'bold' },
});
