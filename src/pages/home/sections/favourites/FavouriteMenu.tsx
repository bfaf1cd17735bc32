import { type ReactNode, useRef } from 'react';
import { View } from 'react-native';
import { t } from '#/core/i18n';
import { useViewOrder } from '#/core/viewOrder';
import { vibrate } from '#/platform/shell';
import type { MenuEntry } from '#/shell/menu';
import { RowMenu } from '#/widgets/RowMenu';
import { hasFavourites } from './favouriteApps';

interface Props {
  item: MenuEntry;
  /** Draws the app. Its argument opens the menu on a long press; undefined if there is no section for favourites. */
  children: (openMenu?: () => void) => ReactNode;
}

/** The menu to add an app to the favourites or to remove it. A mouse or keyboard opens it as a context menu. */
export function FavouriteMenu({ item, children }: Props) {
  const place = useRef<View>(null);
  const { sortedItems, addSortedItem, removeSortedItem } = useViewOrder();
  if (!hasFavourites()) return children();
  const open = () => {
    if (!place.current || !item.id) return;
    vibrate();
    const row = Object.hasOwn(sortedItems, item.id)
      ? { key: 'remove', title: t('从常用移除'), icon: 'icon_data_type_sub' }
      : { key: 'add', title: t('添加至常用'), icon: 'icon_data_type_add' };
    RowMenu.popover(place.current, [row], () => (row.key === 'add' ? addSortedItem(item) : removeSortedItem(item)));
  };
  // This event exists only in browsers.
  const contextMenu = {
    onContextMenu: (event: Event) => {
      event.preventDefault();
      open();
    },
  };
  return (
    <View ref={place} {...contextMenu}>
      {children(open)}
    </View>
  );
}
