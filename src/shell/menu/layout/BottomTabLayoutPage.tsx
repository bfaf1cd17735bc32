/*
 * Looks up a menu's children, shows those meant for the bottom as tabs and mounts a pane for each,
 * of which one is shown. The title, the bar and the panes all follow the active index, which a tap
 * on a tab changes. Meanwhile the rights of the children's modules are loaded, and each success
 * renders the page again. A failure is only logged.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { PAGE_NAME_HOME } from '#/core/constants';
import { t } from '#/core/i18n';
import { logError } from '#/core/log';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { HasBackButton } from '#/widgets/header/headerContexts';
import { Page } from '#/widgets/Page';
import { TabPane } from '#/widgets/tabs/TabPane';
import { PlacedView } from '../mainPage/PlacedView';
import type { MenuEntry, MenuNavigation } from '../menuTypes';
import { MenuOrganisation, useMenuOrganisation } from '../useItemEntry';
import { BottomTabBar } from './BottomTabBar';
import type { LayoutPageProps } from './layoutPage';
import { contentOf } from './tabsOfMenu';

/** The entries that the menu places at the bottom of the page. Only the first one may have no name. */
const bottomTabs = (entries: MenuEntry[]): MenuEntry[] =>
  entries.filter(({ showType }) => Number(showType) === 1).filter(({ id, name }, index) => index === 0 || (id && name));

/** A page with its menu entries as tabs at the bottom. Each tab keeps its state. */
export function BottomTabLayoutPage({ navigation, route, ...props }: LayoutPageProps) {
  // Props win over route parameters, so a page that embeds this one decides the menu.
  const { menuId = '', title } = { ...route?.params, ...props };
  const organisation = useMenuOrganisation(route?.params?.organisation);
  // Read once, on mounting, so later menu changes do not shift the tabs under `activeIndex`.
  const [entries] = useState((): MenuEntry[] => {
    const { children = [] } = AuthorityUtil.getMenuInfoById(menuId, organisation);
    return children.map((id) => AuthorityUtil.getMenuInfoById(id, organisation));
  });
  // With show types 0, 1, 1 the second child becomes index 0 and may lack a name, while the third
  // needs an id and a name.
  const [tabs] = useState(() => bottomTabs(entries));
  const [activeIndex, setActive] = useState(0);
  // A new object differs from the last one, so React renders again although nothing reads the
  // value.
  const [, redraw] = useState({});

  useEffect(() => {
    // Covers the children that are not tabs, too.
    for (const { moduleCode, ignoreAuth } of entries) {
      if (!moduleCode || ignoreAuth) continue;
      AuthorityUtil.getModuleAuthTargets(organisation, moduleCode).then(
        () => redraw({}),
        (error: unknown) => logError('rights of a tab', error),
      );
    }
  }, [entries, organisation]);

  // An unnamed first tab falls back to the given title, then to the home page's name.
  return (
    <Page navigation={navigation} title={tabs[activeIndex]?.name || title || t(PAGE_NAME_HOME)}>
      <View style={styles.upwards}>
        <BottomTabBar {...{ tabs, activeIndex }} onChange={setActive} />
        <MenuOrganisation value={organisation}>
          <HasBackButton value={false}>
            {tabs.map((tab, index) => (
              <TabPane key={String(tab.id)} isShown={index === activeIndex}>
                <PlacedView
                  entry={tab}
                  navigation={navigation as MenuNavigation}
                  view={contentOf(tab)}
                  extra={{ style: styles.content }}
                />
              </TabPane>
            ))}
          </HasBackButton>
        </MenuOrganisation>
      </View>
    </Page>
  );
}

const styles = StyleSheet.create({
  // Keyboards and screen readers reach the tabs before the page, although they are shown below it.
  upwards: { flex: 1, flexDirection: 'column-reverse' },
  content: { flex: 1 },
});
