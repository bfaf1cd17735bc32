/*
 * Builds the entries of a folder's menu: selecting files, the ways to sort, and links to other
 * lists, in this order. Each entry carries its own run function, so the header only looks up the
 * pressed key and calls it. The connection and the edition are read while building, so the entries
 * fit the moment when the menu is opened.
 */
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import { type MaybeNavigator, storage } from '#/core/session';
import { fileTask } from '#/offline/documentTransfers';
import { isClientOffline, reachesServer } from '#/transport/network/connection';
import type { MenuRow } from '#/widgets/RowMenu';
import type { FolderPageName, FolderPlace, Order, OrderType } from '../place';

interface Entry extends MenuRow {
  run: () => void;
}

interface Context {
  navigation: MaybeNavigator;
  page: FolderPageName;
  place: FolderPlace;
  order: Order;
  changeOrderType: (type: OrderType) => void;
  /** Undefined if there are no actions for files. */
  startSelection?: () => void;
}

/**
 * The keys are the page names given to pushNext, the values the title and icon.
 */
const pages = {
  DocListViewTrans: ['传输列表', 'icon_doc_transfers'],
  DocProjectFavListView: ['收藏列表', 'icon_doc_favourite'],
  DocProjectTrashListView: ['回收站', 'icon_doc_delete'],
} as const;

/** Links to other lists. Project documents have all of them, drawings and models only the transfers. */
const otherLists = (page: FolderPageName): (keyof typeof pages)[] => {
  if (!EditionConfig.hasDocExtMenus()) return [];
  if (page === 'DocProjectFileListView')
    return ['DocListViewTrans', 'DocProjectFavListView', 'DocProjectTrashListView'];
  // Offline, this page loses its link, while project documents keep all three.
  return page === 'DocFileListView' && !isClientOffline() ? ['DocListViewTrans'] : [];
};

/** The ways to sort files. Choosing the current one again reverses the order. */
export const orderEntries = (order: Order, changeOrderType: (type: OrderType) => void): Entry[] =>
  (
    [
      ['time', '文件时间'],
      ['NAME_CHN', '文件名称'],
    ] as const
  ).map(([type, title]) => {
    // For the order time and asc, the time entry is active with the arrow up, and the name entry
    // keeps the arrow down.
    const active = order.type === type;
    const icon = active && order.direction === 'asc' ? 'icon_doc_order_up' : 'icon_doc_order_down';
    return { key: type, title: t(title), icon, active, run: () => changeOrderType(type) };
  });

/** The menu in the header of a folder. */
export function folderMenu({ navigation, page, place, order, changeOrderType, startSelection }: Context): Entry[] {
  const canSelect = startSelection && reachesServer() && EditionConfig.hasDocExtMenus();
  return [
    ...(canSelect ? [{ key: 'select', title: t('选择...'), icon: 'icon_doc_select', run: startSelection }] : []),
    ...orderEntries(order, changeOrderType),
    ...otherLists(page).map((name): Entry => {
      const [title, icon] = pages[name];
      // The number of running transfers when the menu is built. Other links have no badge.
      const badge = name === 'DocListViewTrans' ? fileTask().runningTaskInfo().length : undefined;
      return {
        key: name,
        title: t(title),
        icon,
        badge,
        // The place goes along, so that the list gets the container of this folder.
        run: () => storage.pushNext(navigation, name, { ...place, title: t(title) }),
      };
    }),
  ];
}
