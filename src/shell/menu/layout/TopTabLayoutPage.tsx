/*
 * Looks up a menu entry and the usable entries below it, then leaves the drawing of the tabs to
 * LayoutTabs, inside the organisation that the menu belongs to.
 */
import { useState } from 'react';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { Page } from '#/widgets/Page';
import { MenuOrganisation, useMenuOrganisation } from '../useItemEntry';
import { LayoutTabs } from './LayoutTabs';
import type { LayoutPageProps } from './layoutPage';
import { layoutTabs } from './tabsOfMenu';

/** A page from the server's menu, with a tab for each entry below its own. Each entry names its view. */
export function TopTabLayoutPage({ navigation, route, ...props }: LayoutPageProps) {
  const { menuId, title, loadRightBar } = { ...route?.params, ...props };
  const organisation = useMenuOrganisation(route?.params?.organisation);
  // Tabs and key are computed together on the first render and keep their values while the page is
  // mounted.
  const [{ tabs, moduleKey }] = useState(() => {
    const { config } = AuthorityUtil.getMenuInfoById(menuId ?? '', organisation);
    // A moduleKey in the config is used as it is, and a config without one gives undefined. With
    // no config at all, menuId 'folder' gives '__key_moduleKey_folder'.
    const { moduleKey: key = config ? undefined : `__key_moduleKey_${menuId}` } = Object(config);
    return { tabs: layoutTabs(menuId, organisation), moduleKey: key as string | undefined };
  });
  return (
    <Page navigation={navigation} title={title} right={loadRightBar?.()}>
      <MenuOrganisation value={organisation}>
        <LayoutTabs {...{ tabs, navigation, moduleKey }} />
      </MenuOrganisation>
    </Page>
  );
}
