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
  /** None where nothing can be done with files. */
  startSelection?: () => void;
}

const pages = {
  DocListViewTrans: ['传输列表', 'icon_doc_transfers'],
  DocProjectFavListView: ['收藏列表', 'icon_doc_favourite'],
  DocProjectTrashListView: ['回收站', 'icon_doc_delete'],
} as const;

/** Lists beside the folders: all of them at the project's documents, the transfers also at drawings and models. */
const listsBeside = (page: FolderPageName): (keyof typeof pages)[] => {
  if (!EditionConfig.hasDocExtMenus()) return [];
  if (page === 'DocProjectFileListView')
    return ['DocListViewTrans', 'DocProjectFavListView', 'DocProjectTrashListView'];
  return page === 'DocFileListView' && !isClientOffline() ? ['DocListViewTrans'] : [];
};

/** The ways to order files; the present one again turns it round. */
export const orderEntries = (order: Order, changeOrderType: (type: OrderType) => void): Entry[] =>
  (
    [
      ['time', '文件时间'],
      ['NAME_CHN', '文件名称'],
    ] as const
  ).map(([type, title]) => {
    const active = order.type === type;
    const icon = active && order.direction === 'asc' ? 'icon_doc_order_up' : 'icon_doc_order_down';
    return { key: type, title: t(title), icon, active, run: () => changeOrderType(type) };
  });

/** What the header of a folder offers beside its files. */
export function folderMenu({ navigation, page, place, order, changeOrderType, startSelection }: Context): Entry[] {
  const canSelect = startSelection && reachesServer() && EditionConfig.hasDocExtMenus();
  return [
    ...(canSelect ? [{ key: 'select', title: t('选择...'), icon: 'icon_doc_select', run: startSelection }] : []),
    ...orderEntries(order, changeOrderType),
    ...listsBeside(page).map((name): Entry => {
      const [title, icon] = pages[name];
      const badge = name === 'DocListViewTrans' ? fileTask().runningTaskInfo().length : undefined;
      return {
        key: name,
        title: t(title),
        icon,
        badge,
        run: () => storage.pushNext(navigation, name, { ...place, title: t(title) }),
      };
    }),
  ];
}
