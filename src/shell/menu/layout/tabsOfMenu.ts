import type { Id } from '#/core/ids';
import { findPageByKey, findViewByKey } from '#/core/lookup';
import type { AnyComponent } from '#/core/registry';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { isClientOffline } from '#/transport/network/connection';
import type { TabItem } from '#/widgets/tabs/tabItem';

/** An entry of a menu that is shown within a page. */
export interface LayoutTab extends TabItem {
  id: Id;
  name: string;
  type?: string;
  /** Registered name of the bar that is shown with the entry's content. */
  barView?: string;
}

/** The entries below a menu entry that can be used in the current online or offline state. */
export const layoutTabs = (menuId: Id | undefined, organisation: Id = storage.loadProject()): LayoutTab[] => {
  const { children = [] } = AuthorityUtil.getMenuInfoById(menuId ?? '', organisation);
  return children
    .filter((id) => AuthorityUtil.checkOnline(id, !isClientOffline()))
    .map((id) => {
      const entry = AuthorityUtil.getMenuInfoById(id, organisation);
      const module = entry.config ? undefined : AuthorityUtil.getModuleInfoByCode(entry.moduleCode, organisation);
      const { barView } = Object(entry.config ?? module?.extData);
      return { ...entry, id, name: entry.name ?? '', barView } as LayoutTab;
    });
};

/** The view or, if there is none, the page that an entry names. */
export const contentOf = ({ type }: Pick<LayoutTab, 'type'>): AnyComponent | undefined =>
  type ? (findViewByKey(type) ?? findPageByKey(type)) : undefined;
