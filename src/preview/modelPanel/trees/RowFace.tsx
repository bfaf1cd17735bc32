/*
 * Draws the part of a row that both kinds of tree share, and holds the styles for the row around
 * it.
 */
import { Image, StyleSheet, View } from 'react-native';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { loadIcon } from '#/widgets/icons/icons';

interface Props {
  name: string;
  depth: number;
  /**
   * Only its presence matters here: it decides whether the icon is drawn.
   */
  folder?: object;
  isOpen: boolean;
  /**
   * Colours the name. Trees with ticks set it while something is visible, the others for the
   * marked place.
   */
  isActive: boolean;
}

/**
 * Indent per level. The top level already has one step, so depth 0 gives 16 and depth 2 gives 48.
 */
const STEP = 16;

/** The name of a row, with a folder icon if it can be opened. */
export const RowFace = ({ name, depth, folder, isOpen, isActive }: Props) => (
  <View style={[styles.face, { paddingLeft: (depth + 1) * STEP }]}>
    {folder && (
      <Image
        source={loadIcon(isOpen ? 'icon_modeltree_folder_open' : 'icon_modeltree_folder_close')}
        style={styles.icon}
      />
    )}
    <AppText numberOfLines={2} style={[styles.name, isActive && { color: AppTheme.primaryColor }]}>
      {name}
    </AppText>
  </View>
);

/** The background distinguishes rows inside folders from those at the top level. */
export const rowStyles = StyleSheet.create({
  row: {
    minHeight: 52,
    flexDirection: 'row',
    alignItems: 'stretch',
    borderBottomWidth: 1,
    borderColor: color.lineIndented,
    backgroundColor: color.white,
  },
  inner: { backgroundColor: color.page },
  pressed: { opacity: 0.6 },
});

/**
 * The name may shrink, so a long one wraps beside the icon instead of widening the row.
 */
const styles = StyleSheet.create({
  face: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8, paddingVertical: 6, paddingRight: 8 },
  icon: { width: 20, height: 20 },
  name: { flexShrink: 1, fontSize: font.value, color: color.text },
});
