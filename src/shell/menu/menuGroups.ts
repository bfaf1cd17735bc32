import type { Id } from '#/core/ids';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { isClientOffline } from '#/transport/network/connection';
import type { MenuEntry, MenuGroup } from './records';

/** Where the entries of a page's menu stand on the page. */
export interface MenuGroups {
  leftBarItems: MenuEntry[];
  titleBarItems: MenuEntry[];
  rightBarItems: MenuEntry[];
  /** Take the right side of the header when nothing else does. */
  toolkits: MenuEntry[];
  headers: MenuEntry[];
  sections: MenuGroup[];
  footers: MenuEntry[];
  floatBarItems: MenuEntry[];
}

/** The groups that a menu names by the type of an entry; its children then stand there. */
const places: Record<string, Exclude<keyof MenuGroups, 'sections' | 'toolkits'>> = {
  leftBarItem: 'leftBarItems',
  titleBarItem: 'titleBarItems',
  rightBarItem: 'rightBarItems',
  header: 'headers',
  footer: 'footers',
  floatBarItem: 'floatBarItems',
};

/**
 * The entries below a menu entry with their own children, as far as they can be used in the present online or offline
 * state. A group of which nothing is left is gone too.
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

/** Puts each entry where it belongs. Of two groups for one place the later one counts. */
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
