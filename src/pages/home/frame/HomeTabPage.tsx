import { memo, useCallback, useEffect, useRef, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/pages/common/menu';
import { PlacedView } from '#/pages/common/menu/mainPage';
import { AuthorityUtil } from '#/rights/AuthorityUtil';
import { WaterMarkManager } from '#/services/photoWatermark';
import { HomeTabBar } from './HomeTabBar';
import { type HomeTab, isSameMenu, loadTabs, prepareRights } from './homeTabs';
import type { HomeKind } from './kinds';
import { OfflineManagerInitView } from './OfflineManagerInitView';
import { offerRecovery } from './offerRecovery';

/** What was loaded so recently is not loaded again, in milliseconds. */
const FRESH = 30_000;
/** After this time the return to the first tab loads the rights again, in milliseconds. */
const STALE = 600_000;

export interface HomeProps {
  navigation: MenuNavigation;
  route?: { params?: { activeIndex?: number; menuId?: Id } };
}

interface TabPageProps {
  tab: HomeTab;
  navigation: MenuNavigation;
  menuUpdate: number;
}

/** Drawn anew only for a reason of its own, not for each change of the tab. */
const TabPage = memo(({ tab, navigation, menuUpdate }: TabPageProps) => (
  <PlacedView entry={tab.entry} navigation={navigation} view={tab.page} extra={{ menuUpdate }} />
));

/** The older home: the entries of a portal's menu as tabs. What is stored of the menu shows at once. */
export function HomeTabPage({ kind, navigation, route }: HomeProps & { kind: HomeKind }) {
  const menuId = route?.params?.menuId ?? 'root';
  const read = useCallback(() => loadTabs(menuId, kind.organisation(), kind.addsOwnPage), [menuId, kind]);
  const [{ tabs, version }, setMenu] = useState(() => ({ tabs: read(), version: 0 }));
  const [menuUpdate, setMenuUpdate] = useState(0);
  const [chosenIndex, setChosenIndex] = useState(route?.params?.activeIndex || 0);
  const activeIndex = chosenIndex < tabs.length ? chosenIndex : 0;
  /** Tabs that have been shown; they stay as the user left them. */
  const [visited, setVisited] = useState(() => new Set([activeIndex]));
  const shown = useRef(tabs);
  const refreshedAt = useRef(Date.now());
  const isMounted = useRef(true);

  const update = useCallback(() => {
    const next = read();
    prepareRights(menuId, kind.organisation());
    if (isSameMenu(next, shown.current)) {
      setMenuUpdate((count) => count + 1);
      return;
    }
    shown.current = next;
    setMenu((before) => ({ tabs: next, version: before.version + 1 }));
    kind.reportTab(next[0]?.entry);
  }, [read, menuId, kind]);

  const reload = useCallback(
    (organisation: string) =>
      AuthorityUtil.loadAuthorities(organisation, (ok) => {
        if (!isMounted.current) return;
        if (ok) update();
        void WaterMarkManager.updateWatermarkSetting();
      }),
    [update],
  );

  useEffect(() => {
    isMounted.current = true;
    kind.onOpen(navigation);
    if (Date.now() - storage.lastUpdataData > FRESH) {
      reload(kind.organisation());
      offerRecovery(navigation).catch((error: unknown) => logError('offerRecovery', error));
    }
    return () => {
      isMounted.current = false;
    };
  }, [kind, navigation, reload]);

  useEffect(() => {
    storage.h5ActiveIndex = activeIndex;
  }, [activeIndex]);

  const choose = (index: number) => {
    storage.checkLoginTokenExp();
    storage.currentTab = index;
    setChosenIndex(index);
    setVisited((before) => new Set(before).add(index));
    if (index === 0 && Date.now() - refreshedAt.current > STALE) {
      refreshedAt.current = Date.now();
      reload(storage.loadProject());
    }
    kind.reportTab(tabs[index]?.entry);
  };

  return (
    <View style={styles.home}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} />
      <OfflineManagerInitView />
      {tabs.map((tab, index) => {
        const isShown = index === activeIndex;
        if (!isShown && !visited.has(index)) return null;
        return (
          <View key={`${version} ${tab.entry.id}`} style={isShown ? styles.shown : styles.hidden}>
            <TabPage {...{ tab, navigation, menuUpdate }} />
          </View>
        );
      })}
      {tabs.length > 1 && <HomeTabBar {...{ tabs, activeIndex }} onChange={choose} />}
    </View>
  );
}

const styles = StyleSheet.create({
  home: { flex: 1, backgroundColor: color.page },
  shown: { flex: 1 },
  hidden: { display: 'none' },
});
