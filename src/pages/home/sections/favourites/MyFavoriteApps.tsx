/*
 * Shows the favourites as a section of the home page, or a single tile that leads to the settings
 * page if there are none. The apps are derived from `sortedItems` at each render, so a change made
 * on that page appears here without a reload.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { useViewOrder } from '#/core/viewOrder';
import { type MenuEntry, type SectionViewProps, useItemEntry } from '#/shell/menu';
import { SectionCard } from '#/shell/menu/tiles/SectionCard';
import { SortableApps } from '../grids/SortableApps';
import { favouriteApps } from './favouriteApps';

/** Shown as long as the user has no favourites. */
const addFavouritesEntry = (): MenuEntry => ({
  id: 'AddFavApps2024',
  name: t('添加常用'),
  icon: 'icon5_fav_apps_add',
  type: 'MyFavoriteAppsSettingPage',
});

/** The user's favourite apps, which can be sorted by dragging. */
export function MyFavoriteApps({ menuItem, navigation, onScrollEnabled }: SectionViewProps) {
  const { sortedItems } = useViewOrder();
  const openEntry = useItemEntry();
  // This return must stay below the hooks, which React needs in the same order at each render.
  if (!menuItem) return null;
  // Serves both the settings icon and the placeholder tile. The id lets the page build its groups
  // for this section.
  const choose = () => storage.pushNext(navigation, 'MyFavoriteAppsSettingPage', { menuId: menuItem.id });
  const apps = favouriteApps(sortedItems);
  return (
    <SectionCard
      section={{ ...menuItem, name: menuItem.name || t('常用应用') }}
      onSettings={choose}
      settingsIcon="icon_fav_apps_setting"
    >
      {apps.length ? (
        <SortableApps
          entries={apps}
          onPress={(app) => openEntry(app, { navigation })}
          onScrollEnabled={onScrollEnabled}
        />
      ) : (
        <SortableApps entries={[addFavouritesEntry()]} onPress={choose} />
      )}
    </SectionCard>
  );
}
