import { StyleSheet } from 'react-native';
import { color, font } from '#/core/tokens';
import { openMenuItem, type SectionViewProps } from '#/pages/common/menu';
import { PictureTiles } from '#/pages/common/menu/mainPage/PictureTiles';
import { AppText } from '#/widgets/AppText';

/** The entries of a section as pictures. */
export const SectionMiddleItemsView = ({ menuItem, navigation }: SectionViewProps) =>
  menuItem ? (
    <>
      <AppText role="heading" style={styles.title}>
        {menuItem.name}
      </AppText>
      <PictureTiles entries={menuItem.children} onPress={(entry) => openMenuItem(entry, { navigation })} />
    </>
  ) : null;

const styles = StyleSheet.create({
  title: { padding: 12, color: color.textStrong, fontSize: font.value, fontWeight: 'bold' },
});
