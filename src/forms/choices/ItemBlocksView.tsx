/*
 * Draws chosen items as rounded blocks that wrap onto further lines. It keeps no state: a press
 * hands the item back to the caller, and a block disappears only when the caller passes a list
 * without it.
 */
import { Image, Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, size, space } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

interface Props<Item> {
  /**
   * Duplicates are drawn as separate blocks, but the callbacks get the item without its index, so
   * the caller can't tell which block was pressed.
   */
  items: readonly Item[];
  /**
   * Also used in the label of the delete button, so a shortened text is shortened there too.
   */
  getText: (item: Item) => string;
  onBlockClick: (item: Item) => void;
  /**
   * Without it the blocks have no cross and can only be opened.
   */
  onDelete?: (item: Item) => void;
}

/** Chosen items as blocks that can be opened and removed. */
export const ItemBlocksView = <Item,>({ items, getText, onBlockClick, onDelete }: Props<Item>) => (
  <View style={styles.blocks}>
    {items.map((item, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: blocks have no state
      <View key={index} style={[styles.block, { backgroundColor: AppTheme.fourthColor }]}>
        <Pressable role="button" style={styles.name} onPress={() => onBlockClick(item)}>
          <AppText style={[styles.text, { color: AppTheme.labelTextActionColor }]}>{getText(item)}</AppText>
        </Pressable>
        {onDelete && (
          <Pressable
            role="button"
            aria-label={`${t('删除')} ${getText(item)}`}
            style={styles.delete}
            onPress={() => onDelete(item)}
          >
            <Image source={loadIcon('icon_doc_close')} style={styles.cross} tintColor={AppTheme.labelTextActionColor} />
          </Pressable>
        )}
      </View>
    ))}
  </View>
);

/**
 * The name may shrink within the full width, so a long text wraps and leaves room for the cross.
 */
const styles = StyleSheet.create({
  blocks: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    gap: space.target,
    paddingHorizontal: space.row,
    paddingBottom: 12,
    backgroundColor: color.row,
  },
  block: { maxWidth: '100%', flexDirection: 'row', alignItems: 'center', borderRadius: size.target / 2 },
  name: { flexShrink: 1, minHeight: size.target, justifyContent: 'center', paddingLeft: 14 },
  text: { fontSize: font.body },
  delete: { width: size.target, height: size.target, alignItems: 'center', justifyContent: 'center' },
  cross: { width: 12, height: 12 },
});
