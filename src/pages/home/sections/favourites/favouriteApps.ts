import { storage } from '#/core/session';
import type { OrderMap } from '#/core/viewOrder';
import type { MenuEntry } from '#/shell/menu';

/** The user's favourites in their order, without those that the current menu doesn't contain. */
export const favouriteApps = (order: OrderMap): MenuEntry[] =>
  Object.keys(order)
    .sort((a, b) => (order[a] ?? 0) - (order[b] ?? 0))
    .flatMap((id) => storage.findOrgMenuItem(id) ?? [])
    .filter(({ id }) => id);

/** Whether the home page has a section for favourites. Without it, favourites would not be shown anywhere. */
export const hasFavourites = (): boolean =>
  Object.values(storage.loadAuthority('availableMenus')?.items[0] ?? {}).some(({ type }) => type === 'MyFavoriteApps');

interface AppGroup {
  id: string;
  title: string;
  apps: MenuEntry[];
}

/** These entries contain buttons and bands of the page, not apps. */
const places = /BarItem$|^header$|^footer$/;

/** The apps of the sections beside the favourites, grouped by section. */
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
