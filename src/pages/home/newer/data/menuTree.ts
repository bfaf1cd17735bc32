import type { Id } from '#/core/ids';
import type { MenuItem, ModuleRecord } from '#/core/records';
import { fitsClient } from '#/services/tenant/menuTree';
import { type MenuGroup, type MenuGroups, sortMenu } from '#/shell/menu';

/** The tenant's menu: all entries by id, each with the sorted ids of its children. */
export interface MenuTree {
  availableMenus: Record<string, MenuItem>;
  rootMenus: Id[];
}

/** Builds the tree. Entries whose parent is missing are omitted. */
export const buildMenuTree = (list: readonly MenuItem[]): MenuTree => {
  const items = list.filter(({ id }) => id).map((item) => ({ ...item, children: [] as Id[] }));
  const availableMenus = Object.fromEntries(items.map((item) => [item.id, item]));
  const rootMenus: Id[] = [];
  for (const { id, parentId } of [...items].sort((one, other) => (one.orderNum ?? 0) - (other.orderNum ?? 0))) {
    (parentId ? availableMenus[parentId]?.children : rootMenus)?.push(id);
  }
  return { availableMenus, rootMenus };
};

const entriesOf = ({ availableMenus }: MenuTree, ids: readonly Id[] = []): MenuItem[] =>
  ids.flatMap((id) => availableMenus[id] ?? []);

/** The child entries of an entry, each with its own children. */
export const groupsBelow = (menu: MenuTree, id: Id): MenuGroup[] =>
  entriesOf(menu, menu.availableMenus[id]?.children).map((entry) => ({
    ...entry,
    children: entriesOf(menu, entry.children),
  }));

export const placesOf = (menu: MenuTree, id: Id): MenuGroups => sortMenu(groupsBelow(menu, id));

/** The menu entries that contain the apps of the two levels. */
export interface HomePortals {
  project?: MenuItem;
  enterprise?: MenuItem;
}

/** Whether the user may open this entry or one below it. */
const hasModule = (menu: MenuTree, { moduleCode, children }: MenuItem, held: ReadonlySet<string>): boolean =>
  held.has(moduleCode ?? '') || entriesOf(menu, children).some((entry) => hasModule(menu, entry, held));

/** The entries of both levels, in a tab or the whole menu. The enterprise's needs a right for one of its modules. */
export const portalsOf = (menu: MenuTree, modules: Record<string, ModuleRecord>, tabId?: Id): HomePortals => {
  const { availableMenus } = menu;
  const entries = tabId ? entriesOf(menu, availableMenus[tabId]?.children) : Object.values(availableMenus);
  const portal = (type: string) => entries.findLast(({ config }) => config?.portalType === type);
  const enterprise = portal('ENTERPRISE');
  const held = new Set(Object.keys(modules).filter((code) => modules[code]?.isEnterprise));
  return {
    project: portal('PROJECT'),
    enterprise: enterprise && hasModule(menu, enterprise, held) ? enterprise : undefined,
  };
};

/** The part of the menu that the user may use in an organisation. Groups are shown if they contain a visible entry. */
export const menuFor = (menu: MenuTree, heldModules: readonly string[]): Record<string, MenuItem> => {
  const held = new Set(heldModules);
  const shown = new Set<string>();
  for (const entry of Object.values(menu.availableMenus)) {
    const mayOpen = entry.ignoreAuth || held.has(entry.moduleCode ?? '');
    if (!entry.visible || !mayOpen || !fitsClient(entry)) continue;
    let item: MenuItem | undefined = entry;
    while (item && !shown.has(String(item.id))) {
      shown.add(String(item.id));
      item = menu.availableMenus[item.parentId ?? ''];
    }
  }
  const isShown = (id: Id) => shown.has(String(id));
  return Object.fromEntries(
    Object.values(menu.availableMenus)
      .filter(({ id }) => isShown(id))
      .map((entry) => [entry.id, { ...entry, children: entry.children?.filter(isShown) }]),
  );
};
