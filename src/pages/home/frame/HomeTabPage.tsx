import { memo, useEffect, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/pages/common/menu';
import { BottomTabBar } from '#/pages/common/menu/layout/BottomTabBar';
import { PlacedView } from '#/pages/common/menu/mainPage';
import { OfflineManagerInitView } from '#/pages/common/project/OfflineManagerInitView';
import { offerInterruptedForm } from '#/pages/common/records/offerInterruptedForm';
import { checkVersion } from '#/pages/common/update';
import { LoadingView } from '#/widgets/LoadingView';
import { TabBadgeView } from '../badges/TabBadgeView';
import type { HomeTab } from './homeTabs';
import type { HomeKind } from './kinds';
import { isJustLoaded, useHomeMenu } from './useHomeMenu';

export interface HomeProps {
  navigation: MenuNavigation;
  route?: { params?: { activeIndex?: number; menuId?: Id } };
}

interface TabPageProps {
  tab: HomeTab;
  navigation: MenuNavigation;
  menuUpdate: number;
  /** A web module may ask for the whole window. */
  onFullScreen: (enabled: boolean) => void;
}

/** Drawn anew only for a reason of its own, not for each change of the tab. */
const TabPage = memo(({ tab, navigation, ...extra }: TabPageProps) => (
  <PlacedView entry={tab.entry} navigation={navigation} view={tab.page} extra={extra} />
));

/** The older home: the entries of a portal's menu as tabs. */
export function HomeTabPage({ kind, navigation, route }: HomeProps & { kind: HomeKind }) {
  const { menuId = 'root', activeIndex: firstIndex } = route?.params ?? {};
  const { tabs, version, menuUpdate, isWaiting, refreshIfStale } = useHomeMenu(kind, menuId);
  const [chosenIndex, setChosenIndex] = useState(firstIndex || 0);
  const activeIndex = chosenIndex < tabs.length ? chosenIndex : 0;
  /** Tabs that have been shown; they stay as the user left them. */
  const [visited, setVisited] = useState(() => new Set([activeIndex]));
  const [isFullScreen, setFullScreen] = useState(false);

  useEffect(() => {
    kind.onOpen(navigation);
    if (isJustLoaded()) return;
    offerInterruptedForm(navigation).catch((error: unknown) => logError('the unfinished form', error));
    void checkVersion('auto');
  }, [kind, navigation]);

  useEffect(() => {
    storage.h5ActiveIndex = activeIndex;
  }, [activeIndex]);

  const choose = (index: number) => {
    storage.checkLoginTokenExp();
    storage.currentTab = index;
    setChosenIndex(index);
    setVisited((before) => new Set(before).add(index));
    if (index === 0) refreshIfStale();
    kind.reportTab(tabs[index]?.entry);
  };

  if (isWaiting) return <LoadingView />;
  return (
    <View style={styles.home}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} hidden={isFullScreen} />
      <OfflineManagerInitView />
      {tabs.length > 1 && !isFullScreen && (
        <BottomTabBar
          tabs={tabs.map(({ entry }) => entry)}
          activeIndex={activeIndex}
          onChange={choose}
          // Each change of the tab asks for the counts anew.
          renderBadge={(entry) => <TabBadgeView key={activeIndex} menuItem={entry} />}
        />
      )}
      {tabs.map((tab, index) => {
        const isShown = index === activeIndex;
        if (!isShown && !visited.has(index)) return null;
        return (
          <View key={`${version} ${tab.entry.id}`} style={isShown ? styles.shown : styles.hidden}>
            <TabPage {...{ tab, navigation, menuUpdate }} onFullScreen={setFullScreen} />
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  // The tabs come before the page to keyboards and screen readers, and stand at its foot.
  home: { flex: 1, flexDirection: 'column-reverse', backgroundColor: color.page },
  shown: { flex: 1 },
  hidden: { display: 'none' },
});
