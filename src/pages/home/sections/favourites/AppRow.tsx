/*
 * Draws one app as a row with its icon, its name and a button that switches its favourite state.
 * The row keeps no copy of that state but reads it from `useViewOrder`, as the settings page does
 * for its list. The only state of its own is whether the icon failed to load.
 */
import { useState } from 'react';
import { Image, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font, radius, size } from '#/core/tokens';
import { useViewOrder } from '#/core/viewOrder';
import type { MenuEntry } from '#/shell/menu';
import { rowIcon } from '#/shell/menu/tiles/tileLayout';
import { AppText } from '#/widgets/AppText';
import { loadIcon, loadIconV5 } from '#/widgets/icons/icons';
import { TouchTarget } from '#/widgets/TouchTarget';

/**
 * The settings page also gives this height to its drag grid. Both must agree, or the rows would
 * not fit their cells.
 */
export const rowHeight = 64;

interface Props {
  app: MenuEntry;
  /** Shows a handle for dragging the row. */
  movable?: boolean;
}

/** An app with a button to add it to the favourites or to remove it. */
export function AppRow({ app, movable }: Props) {
  const { sortedItems, addSortedItem, removeSortedItem } = useViewOrder();
  const [isBroken, setBroken] = useState(false);
  // The favourites are keyed by the id as a string, so an app with the id 42 is found under
  // `'42'`. Only the presence of the key counts, so a stored value of 0 is still a favourite.
  const isFavourite = Object.hasOwn(sortedItems, String(app.id));
  const tint = isFavourite ? color.textSecond : AppTheme.btnPrimaryColor;
  // The theme's default icon, or a built-in one if the theme has none. It replaces both an icon
  // that cannot be found and one that fails while loading.
  const fallback = loadIcon(AppTheme.themeConfig.defaultIcon?.icon, loadIcon('icon5_default_lan_se'));
  // The button's accessible label includes the app's name, because its visible text is the same in
  // many rows.
  return (
    <View style={styles.row}>
      <Image
        source={isBroken ? fallback : loadIconV5(app.icon, fallback)}
        style={rowIcon(app.icon)}
        resizeMode="contain"
        onError={() => setBroken(true)}
      />
      <AppText numberOfLines={1} style={styles.name}>
        {app.name}
      </AppText>
      <TouchTarget
        role="button"
        aria-label={`${isFavourite ? t('从常用移除') : t('添加至常用')} ${app.name}`}
        reach={{ y: 8 }}
        style={({ pressed }) => [styles.button, { borderColor: tint }, pressed && styles.pressed]}
        onPress={() => (isFavourite ? removeSortedItem(app) : addSortedItem(app))}
      >
        <AppText style={[styles.action, { color: tint }]}>{isFavourite ? t('从常用移除') : t('添加至常用')}</AppText>
      </TouchTarget>
      {movable && <Image source={loadIcon('icon_fav_apps_sort')} style={styles.handle} />}
    </View>
  );
}

/**
 * The bottom border lies within `rowHeight`, so it adds nothing to the height of a row.
 */
const styles = StyleSheet.create({
  row: {
    height: rowHeight,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    paddingHorizontal: 16,
    borderBottomWidth: 1,
    borderBottomColor: color.line,
    backgroundColor: color.white,
  },
  name: { flex: 1, color: color.text, fontSize: font.value },
  button: {
    minHeight: size.buttonInCard,
    justifyContent: 'center',
    paddingHorizontal: 8,
    borderWidth: 1,
    borderRadius: radius.card / 2,
  },
  pressed: { opacity: 0.5 },
  action: { fontSize: font.note },
  handle: { width: 22, height: 22 },
});
