/*
 * Turns an entry of the server's menu into a page with a bar of tabs above the content of the
 * active one. The tabs are worked out once from the entry's children that may be used at that
 * moment. Choosing a tab first asks for the rights of its module, if they are not loaded, and then
 * makes it active. The active tab names its content and perhaps a bar; both are looked up by that
 * name and get the same menuId, navigation and tabItem.
 */
import { type ReactNode, useState } from 'react';
import { StatusBar, StyleSheet, useWindowDimensions, View } from 'react-native';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { findPageByKey, findViewByKey } from '#/core/lookup';
import { type Navigator, storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { OfflineStateUtil } from '#/services/network';
import { PageHeader } from '#/widgets/header/PageHeader';
import { WayBack } from '#/widgets/header/WayBack';
import { TabBar } from '#/widgets/tabs/TabBar';
import type { TabItem } from '#/widgets/tabs/tabItem';

interface Props {
  navigation: Navigator;
  route: { params?: { menuId?: Id; title?: string; loadRightBar?: () => ReactNode } };
  menuId?: Id;
}

interface Tab extends TabItem {
  id: Id;
  name: string;
  type?: string;
  /** Registered name of the bar that stands with the tab's content. */
  barView?: string;
}

/** The tabs that the menu lists under an entry and that can be used now. */
const tabsOf = (children: readonly Id[] = []): Tab[] =>
  children
    .filter((id) => AuthorityUtil.checkOnline(id, OfflineStateUtil.isOnLine()))
    .map((id) => {
      const entry = AuthorityUtil.getMenuInfoById(id, storage.loadProject());
      const module = entry.config ? undefined : AuthorityUtil.getModuleInfoByMenuId(id);
      // The module's extData counts only for an entry without config. Object() turns null or
      // undefined into an empty object, so that barView can be read from it.
      const { barView } = Object(entry.config ?? module?.extData);
      return { ...entry, id, name: entry.name ?? '', barView } as Tab;
    });

/** What the tabs need beside each other; more than the window has makes the bar scroll. */
const widthOf = (tabs: readonly Tab[]): number =>
  22 * tabs.length + 15 * tabs.map(({ name }) => name).join('').length + 40;

/** A page that the server's menu makes: a tab for each entry below the page's own, drawn by the view that it names. */
export default function TopTabLayoutPage({ navigation, route: { params = {} }, ...props }: Props) {
  // Props win over the route's parameters. A menuId prop that is present but undefined would hide
  // the route's one in this spread, hence the second fallback.
  const { menuId = params.menuId, title = '', loadRightBar } = { ...params, ...props };
  const { width } = useWindowDimensions();
  // Made at the first drawing and then kept: a change of network or rights does not alter the tabs
  // of an open page.
  const [{ tabs, moduleKey }] = useState(() => {
    const { children, config } = AuthorityUtil.getMenuInfoById(menuId ?? '', storage.loadProject());
    // Without config, menuId 12 gives __key_moduleKey_12; with config its own moduleKey is taken,
    // or undefined where it has none.
    const { moduleKey: key = config ? undefined : `__key_moduleKey_${menuId}` } = Object(config);
    return { tabs: tabsOf(children as Id[] | undefined), moduleKey: key as string | undefined };
  });
  // With no usable tab this is undefined, and neither content nor bar is drawn.
  const [{ tab, visit }, setActive] = useState({ tab: tabs[0], visit: 0 });

  const open = async (next: Tab) => {
    const { moduleCode } = next;
    const module = AuthorityUtil.getModuleInfoByCode(moduleCode, storage.loadProject());
    if (module?.code && !module.loaded) {
      try {
        await AuthorityUtil.getModuleAuthTargets(storage.loadProject(), moduleCode ?? undefined);
      } catch (error) {
        // The tab's own list asks for them again, and says what is wrong.
        logError('rights of a tab', error);
      }
    }
    // Part of the content's key, so each opening mounts the content anew: tab 5 opened twice gives
    // 5_1 and 5_2. The bar is keyed by the tab alone and stays.
    setActive((before) => ({ tab: next, visit: before.visit + 1 }));
  };

  // A view is preferred to a page registered under the same name.
  const Content = tab?.type ? (findViewByKey(tab.type) ?? findPageByKey(tab.type)) : undefined;
  const Bar = tab?.barView ? findViewByKey(tab.barView) : undefined;
  const given = { menuId: tab?.id, navigation, tabItem: tab };
  // Two tabs with names of two characters need 22 × 2 + 15 × 4 + 40 = 144.
  const scrolls = widthOf(tabs) > width;
  return (
    <View style={styles.page}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <PageHeader title={title} right={loadRightBar?.()} onBack={() => storage.goBack(navigation)} />
      <TabBar
        tabs={tabs}
        getTabText={({ name, title: other }) => name || other || ''}
        indicator="normal"
        indicatorStyle={[styles.mark, { backgroundColor: AppTheme.primaryColor }]}
        moduleKey={moduleKey}
        scrollable={scrolls}
        barItemStyle={scrolls && styles.scrolled}
        onTabChange={(next) => void open(next)}
      />
      <WayBack value={false}>
        {Content && <Content key={`${tab?.id}_${visit}`} {...given} style={styles.page} />}
        {Bar && <Bar key={String(tab?.id)} {...given} />}
      </WayBack>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  mark: { width: 24, height: 2, alignSelf: 'center' },
  scrolled: { paddingHorizontal: 10 },
});
