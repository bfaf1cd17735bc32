/*
 * Builds a page of tabs from the menu: it looks up the entry for menuId, resolves its children to
 * entries, and lets PlacedView render the content of each. The rights for the entries' modules are
 * requested once the page is mounted.
 */
import { useEffect, useState } from 'react';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import type { MenuEntry, MenuNavigation } from '#/shell/menu';
import { contentOf } from '#/shell/menu/layout/tabsOfMenu';
import { PlacedView } from '#/shell/menu/mainPage/PlacedView';
import { HeaderTabsPage } from '#/widgets/tabs/HeaderTabsPage';

const { enterprise } = storage;

interface Props {
  navigation: MenuNavigation;
  route?: { params?: { menuId?: Id } };
  menuId?: Id;
}

/** How well departments and teams keep to their plans. There is a tab for each child entry of the page's menu entry. */
export default function InternalMainPage({ navigation, route, menuId = route?.params?.menuId ?? '' }: Props) {
  // The entries are read once, on the first render. Their array therefore stays the same, and the
  // effect below doesn't request the rights again on each render.
  const [entries] = useState((): MenuEntry[] => {
    const { children = [] } = AuthorityUtil.getMenuInfoById(menuId, enterprise);
    return children.map((id) => AuthorityUtil.getMenuInfoById(id, enterprise));
  });
  useEffect(() => {
    for (const { moduleCode, ignoreAuth } of entries) {
      // Entries without a module code, or that ignore rights, have nothing to load.
      if (!moduleCode || ignoreAuth) continue;
      // Each request handles its own failure, so one that fails is logged and doesn't stop the
      // others.
      AuthorityUtil.getModuleAuthTargets(enterprise, moduleCode).catch((error) => logError('rights of a tab', error));
    }
  }, [entries]);
  // The conversion accepts showType as a number or a text, so 1 and "1" both give a tab.
  const tabs = entries
    .filter(({ showType }) => Number(showType) === 1)
    .map((entry) => ({
      key: `${entry.id} ${entry.type}`,
      title: entry.name ?? '',
      render: () => <PlacedView entry={entry} navigation={navigation} view={contentOf(entry)} />,
    }));
  const { name = '' } = AuthorityUtil.getMenuInfoById(menuId, enterprise);
  return <HeaderTabsPage navigation={navigation} title={name} tabs={tabs} />;
}
