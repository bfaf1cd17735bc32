import { useMemo } from 'react';
import type { Id } from '#/core/ids';
import { findPageByKey } from '#/core/lookup';
import type { MenuItem } from '#/core/records';
import { useHomeData } from '../data/HomeData';
import type { MenuTree } from '../data/menuTree';
import { TenantPicture } from './HomeTabFrame';
import type { TabProps } from './WebTab';

/** The menu entries below this one. They contain their children, since the session stores only the menu of the apps. */
const settingsBelow = (menu: MenuTree['availableMenus'], id: Id): object[] =>
  (menu[id]?.children ?? []).flatMap((child) => {
    const entry: MenuItem | undefined = menu[child];
    return entry ? { ...entry, children: settingsBelow(menu, child), local: true } : [];
  });

/** The tab with the user's own page. */
export function ProfileScreen({ navigation, menuId }: TabProps) {
  const { menuTree } = useHomeData();
  const menuItems = useMemo(() => menuTree && settingsBelow(menuTree.availableMenus, menuId), [menuTree, menuId]);
  const Settings = findPageByKey('SettingsScreen');
  return Settings ? (
    <Settings navigation={navigation} menuItems={menuItems} menuUpdate={0} picture={<TenantPicture />} />
  ) : null;
}
