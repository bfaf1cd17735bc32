import { storage } from '#/core/session';
import type { OrderMap } from '#/core/viewOrder';
import type { MenuEntry } from '#/shell/menu';

/** The user's favourites as far as the present menu has them, in his order. */
export const favouriteApps = (order: OrderMap): MenuEntry[] =>
  Object.keys(order)
    .sort((a, b) => (order[a] ?? 0) - (order[b] ?? 0))
    .flatMap((id) => storage.findOrgMenuItem(id) ?? [])
    .filter(({ id }) => id);

/** Without such a section on the home favourites would lead nowhere. */
export const hasFavourites = (): boolean =>
  Object.values(storage.loadAuthority('availableMenus')?.items[0] ?? {}).some(({ type }) => type === 'MyFavoriteApps');

interface AppGroup {
  id: string;
  title: string;
  apps: MenuEntry[];
}

/** Bars and bands of a page hold views, not apps. */
const places = /BarItem$|^header$|^footer$/;

/** The apps that stand around the favourites section, by the section that holds them. */
export const appGroups = (favouritesSection: unknown): AppGroup[] => {
  const section = storage.findOrgMenuItem(String(favouritesSection));
  if (!section?.parentId) return [];
  const { children = [] } = storage.findOrgMenuItem(section.parentId, true) ?? {};
  return children.flatMap((id) => {
    const group = storage.findOrgMenuItem(id);
    if (!group || group.moduleCode || places.test(group.type ?? '')) return [];
    const apps = (group.children ?? []).flatMap((child) => storage.findOrgMenuItem(child) ?? []);
    return apps.length ? [{ id: String(id), title: group.name ?? '', apps }] : [];
  });
};
