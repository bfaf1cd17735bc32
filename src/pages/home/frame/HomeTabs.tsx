import { memo, use, useEffect, useMemo, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { FullScreen } from '#/shell/menu/fullScreen';
import { BottomTabBar } from '#/shell/menu/layout/BottomTabBar';
import { PlacedView } from '#/shell/menu/mainPage';
import { ProjectReturns } from '#/shell/project/pageProject';
import { TabPane } from '#/widgets/tabs/TabPane';
import { TabBadgeView } from '../badges/TabBadgeView';
import type { HomeTab } from './loadTabs';

interface TabPageProps {
  organisation?: string;
  tab: HomeTab;
  navigation: MenuNavigation;
  menuUpdate: number;
}

/** Memoized, so that a change of the active tab doesn't render all pages again. */
const TabPage = memo(({ tab, navigation, ...extra }: TabPageProps) => (
  <PlacedView entry={tab.entry} navigation={navigation} view={tab.page} extra={extra} />
));

interface Props {
  /** The organisation of the home page, if all its tabs belong to one. */
  organisation?: string;
  tabs: HomeTab[];
  /** Changes when the tabs change, so that their pages are created anew. */
  version?: number;
  /** The number of times the menu was loaded. Pages reload their entries when it changes. */
  menuUpdate?: number;
  firstIndex?: number;
  navigation: MenuNavigation;
  onChoose?: (index: number) => void;
}

/** The tabs of a home page. Inactive pages keep their state. */
export function HomeTabs({
  organisation,
  tabs,
  version = 0,
  menuUpdate = 0,
  firstIndex = 0,
  navigation,
  onChoose,
}: Props) {
  const [chosenIndex, setChosenIndex] = useState(firstIndex);
  const activeIndex = chosenIndex < tabs.length ? chosenIndex : 0;
  // Meanwhile the pages may have shown the menu and counters of another project.
  const returns = use(ProjectReturns);
  const [isFull, setFull] = useState(false);
  const fullScreen = useMemo(() => ({ isFull, setFull }), [isFull]);

  useEffect(() => {
    storage.h5ActiveIndex = activeIndex;
  }, [activeIndex]);

  const choose = (index: number) => {
    storage.checkLoginTokenExp();
    storage.currentTab = index;
    setChosenIndex(index);
    onChoose?.(index);
  };

  return (
    <View style={styles.home}>
      <StatusBar barStyle={storage.getBarStyle()} backgroundColor={AppTheme.primaryColor} hidden={isFull} />
      {tabs.length > 1 && !isFull && (
        <BottomTabBar
          tabs={tabs.map(({ entry }) => entry)}
          activeIndex={activeIndex}
          onChange={choose}
          // A new key loads the counters again when the tab changes.
          renderBadge={(entry) => <TabBadgeView key={activeIndex} menuItem={entry} />}
        />
      )}
      {tabs.map((tab, index) => (
        <TabPane key={`${version} ${tab.entry.id}`} isShown={index === activeIndex}>
          <FullScreen value={fullScreen}>
            <TabPage {...{ organisation, tab, navigation }} menuUpdate={menuUpdate + returns} />
          </FullScreen>
        </TabPane>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  // Reversed, so that keyboards and screen readers reach the tab bar at the bottom before the page.
  home: { flex: 1, flexDirection: 'column-reverse', backgroundColor: color.page },
});
