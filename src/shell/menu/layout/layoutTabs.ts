import type { Id } from '#/core/ids';
import { findPageByKey, findViewByKey } from '#/core/lookup';
import type { AnyComponent } from '#/core/registry';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { isClientOffline } from '#/transport/network/connection';
import type { TabItem } from '#/widgets/tabs/tabItem';

/** An entry of a menu that a page shows in a place of its own. */
export interface LayoutTab extends TabItem {
  id: Id;
  name: string;
  type?: string;
  /** Registered name of the bar that stands with the entry's content. */
  barView?: string;
}

/** What the menu lists under an entry, as far as it can be used now. */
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

/** The view, or else the page, that an entry names. */
export const contentOf = ({ type }: Pick<LayoutTab, 'type'>): AnyComponent | undefined =>
  type ? (findViewByKey(type) ?? findPageByKey(type)) : undefined;
