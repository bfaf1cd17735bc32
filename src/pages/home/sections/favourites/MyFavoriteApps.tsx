import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { useViewOrder } from '#/core/viewOrder';
import { type MenuEntry, type SectionViewProps, useItemEntry } from '#/shell/menu';
import { SectionCard } from '#/shell/menu/tiles/SectionCard';
import { SortableApps } from '../grids/SortableApps';
import { favouriteApps } from './favouriteApps';

/** Stands where the favourites will be. */
const invitation = (): MenuEntry => ({
  id: 'AddFavApps2024',
  name: t('添加常用'),
  icon: 'icon5_fav_apps_add',
  type: 'MyFavoriteAppsSettingPage',
});

/** The apps that the user has chosen, in the order into which he drags them. */
export function MyFavoriteApps({ menuItem, navigation, onScrollEnabled }: SectionViewProps) {
  const { sortedItems } = useViewOrder();
  const openEntry = useItemEntry();
  if (!menuItem) return null;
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
        <SortableApps entries={[invitation()]} onPress={choose} />
      )}
    </SectionCard>
  );
}
