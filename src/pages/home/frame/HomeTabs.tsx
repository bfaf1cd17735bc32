import { memo, useEffect, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { BottomTabBar } from '#/shell/menu/layout/BottomTabBar';
import { PlacedView } from '#/shell/menu/mainPage';
import { OfflineManagerInitView } from '#/shell/project/OfflineManagerInitView';
import { TabBadgeView } from '../badges/TabBadgeView';
import type { HomeTab } from './homeTabs';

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

interface Props {
  tabs: HomeTab[];
  /** Other tabs than before, whose pages begin anew. */
  version?: number;
  /** Counts the loads of the menu, after which pages may have other entries. */
  menuUpdate?: number;
  firstIndex?: number;
  navigation: MenuNavigation;
  onChoose?: (index: number) => void;
}

/** The pages of a home. One that was left stays as it is. */
export function HomeTabs({ tabs, version = 0, menuUpdate = 0, firstIndex = 0, navigation, onChoose }: Props) {
  const [chosenIndex, setChosenIndex] = useState(firstIndex);
  const activeIndex = chosenIndex < tabs.length ? chosenIndex : 0;
  const [visited, setVisited] = useState(() => new Set([activeIndex]));
  const [isFullScreen, setFullScreen] = useState(false);

  useEffect(() => {
    storage.h5ActiveIndex = activeIndex;
  }, [activeIndex]);

  const choose = (index: number) => {
    storage.checkLoginTokenExp();
    storage.currentTab = index;
    setChosenIndex(index);
    setVisited((before) => new Set(before).add(index));
    onChoose?.(index);
  };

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
