import { useMemo } from 'react';
import type { Id } from '#/core/ids';
import { findPageByKey } from '#/core/lookup';
import type { MenuItem, ModuleRecord } from '#/core/records';
import { useHomeData } from '../data/HomeData';
import type { MenuTree } from '../data/menuTree';
import { TenantPicture } from './HomeTabFrame';
import type { TabProps } from './WebTab';

type Modules = Record<string, ModuleRecord>;

/** With their rows and modules in place of ids and codes: the menu that the session keeps is that of the apps. */
const settingsBelow = (menu: MenuTree['availableMenus'], modules: Modules, id: Id): object[] =>
  (menu[id]?.children ?? []).flatMap((child) => {
    const entry: MenuItem | undefined = menu[child];
    const module = modules[entry?.moduleCode ?? ''];
    return entry ? { ...entry, module, children: settingsBelow(menu, modules, child), local: true } : [];
  });

/** The user's own tab. */
export function ProfileScreen({ navigation, menuId }: TabProps) {
  const { menuTree, availableModules } = useHomeData();
  const menuItems = useMemo(
    () => menuTree && settingsBelow(menuTree.availableMenus, availableModules ?? {}, menuId),
    [menuTree, availableModules, menuId],
  );
  const Settings = findPageByKey('SettingsScreen');
  return Settings ? (
    <Settings navigation={navigation} menuItems={menuItems} menuUpdate={0} picture={<TenantPicture />} />
  ) : null;
}
