import type { Id } from '#/core/ids';
import type { MenuItem, ModuleRecord } from '#/core/records';
import { fitsClient } from '#/services/tenant/menuTree';
import { type MenuGroup, type MenuGroups, sortMenu } from '#/shell/menu';

/** The tenant's menu: all entries by their ids, each with the ids of those below it in their order. */
export interface MenuTree {
  availableMenus: Record<string, MenuItem>;
  rootMenus: Id[];
}

/** An entry whose parent is missing stands nowhere; the others stay. */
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

/** The entries below one, each with its own. */
export const groupsBelow = (menu: MenuTree, id: Id): MenuGroup[] =>
  entriesOf(menu, menu.availableMenus[id]?.children).map((entry) => ({
    ...entry,
    children: entriesOf(menu, entry.children),
  }));

export const placesOf = (menu: MenuTree, id: Id): MenuGroups => sortMenu(groupsBelow(menu, id));

/** The entries below which the apps of the two levels stand. */
export interface HomePortals {
  project?: MenuItem;
  enterprise?: MenuItem;
}

/** An entry that the user may open, or one below it. */
const hasModule = (menu: MenuTree, { moduleCode, children }: MenuItem, held: ReadonlySet<string>): boolean =>
  held.has(moduleCode ?? '') || entriesOf(menu, children).some((entry) => hasModule(menu, entry, held));

/** The two levels of a tab's apps, or of all; that of the enterprise only for those who hold one of its modules. */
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

/** What remains of the menu for the modules that are held in one organisation. A group shows while something in it does. */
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
