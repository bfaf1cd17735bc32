import type { Id } from '#/core/ids';
import { readSettings } from '#/core/readSettings';
import type { MenuItem } from '#/core/records';
import { storage } from '#/core/session';

/** A menu entry that contains its child entries instead of their ids. */
type DeepMenuItem = Omit<MenuItem, 'children'> & { children?: Partial<MenuItem>[] };

/** Whether the session has the menus for a project's home page. The menu of the newer home page has no single root. */
export const hasMenus = (projectId?: Id | null): boolean => {
  const menus = storage.loadAuthority('availableMenus', null, projectId)?.items[0] ?? {};
  return storage.isNewArchitecture() ? Object.keys(menus).length > 0 : Boolean(menus.root?.children?.length);
};

type MenuEntry = Partial<MenuItem>;
type DeepMenuEntry = Partial<DeepMenuItem>;

const withReadSettings = (entry?: MenuEntry): MenuEntry =>
  entry?.config ? { ...entry, config: readSettings(entry.config) } : { ...entry };

export function getMenuInfoById(
  menuId: Id,
  projectId: Id | null | undefined,
  fallback: MenuEntry | null,
  deep: true,
): DeepMenuEntry;
export function getMenuInfoById(menuId: Id, projectId?: Id | null, fallback?: MenuEntry | null): MenuEntry;
/**
 * Returns a copy of a stored menu entry. For an id that is not in the menu, returns the fallback or an empty record.
 */
export function getMenuInfoById(
  menuId: Id,
  projectId?: Id | null,
  fallback: MenuEntry | null = null,
  deep = false,
): MenuEntry | DeepMenuEntry {
  const menus = storage.loadAuthority('availableMenus', null, projectId)?.items[0];
  const entry = withReadSettings(menus?.[menuId] ?? fallback ?? {});
  return deep ? { ...entry, children: entry.children?.map((id) => withReadSettings(menus?.[id])) } : entry;
}
