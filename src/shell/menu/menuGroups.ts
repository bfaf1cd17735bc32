import type { Id } from '#/core/ids';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { isClientOffline } from '#/transport/network/connection';
import type { MenuEntry, MenuGroup } from './menuTypes';

/** The entries of a page's menu, by their place on the page. */
export interface MenuGroups {
  leftBarItems: MenuEntry[];
  titleBarItems: MenuEntry[];
  rightBarItems: MenuEntry[];
  /** Shown at the right of the header if nothing else is. */
  toolkits: MenuEntry[];
  headers: MenuEntry[];
  sections: MenuGroup[];
  footers: MenuEntry[];
  floatBarItems: MenuEntry[];
}

/** The types of entries that name a place. Their children are shown there. */
const places: Record<string, Exclude<keyof MenuGroups, 'sections' | 'toolkits'>> = {
  leftBarItem: 'leftBarItems',
  titleBarItem: 'titleBarItems',
  rightBarItem: 'rightBarItems',
  header: 'headers',
  footer: 'footers',
  floatBarItem: 'floatBarItems',
};

/**
 * The entries below a menu entry with their own children, as far as they can be used in the current online or offline
 * state. Groups without remaining entries are left out.
 */
export const menuChildren = (menuId: Id, organisation: Id): MenuGroup[] => {
  const isOnline = !isClientOffline();
  const usable = (ids: Id[] = []) =>
    ids
      .filter((id) => AuthorityUtil.checkOnline(id, isOnline))
      .map((id) => AuthorityUtil.getMenuInfoById(id, organisation));
  return usable(AuthorityUtil.getMenuInfoById(menuId, organisation).children).flatMap((entry) => {
    const children = usable(entry.children);
    return entry.isToolkit || children.length || !entry.children?.length ? { ...entry, children } : [];
  });
};

/** Assigns each entry to its place. If there are two groups for one place, the later one is used. */
export const sortMenu = (entries: MenuGroup[]): MenuGroups => {
  const groups: MenuGroups = {
    leftBarItems: [],
    titleBarItems: [],
    rightBarItems: [],
    toolkits: [],
    headers: [],
    sections: [],
    footers: [],
    floatBarItems: [],
  };
  for (const entry of entries) {
    const place = entry.children.length ? places[entry.type ?? ''] : undefined;
    if (entry.isToolkit) groups.toolkits.push({ ...entry, children: undefined });
    else if (place) groups[place] = entry.children;
    else groups.sections.push(entry);
  }
  return groups;
};
