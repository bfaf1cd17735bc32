import { memo, useEffect, useMemo, useState } from 'react';
import { StatusBar, StyleSheet, View } from 'react-native';
import { storage } from '#/core/session';
import { AppTheme } from '#/core/theme';
import { color } from '#/core/tokens';
import type { MenuNavigation } from '#/shell/menu';
import { FullScreen } from '#/shell/menu/fullScreen';
import { BottomTabBar } from '#/shell/menu/layout/BottomTabBar';
import { PlacedView } from '#/shell/menu/mainPage';
import { OfflineManagerInitView } from '#/shell/project/OfflineManagerInitView';
import { TabPane } from '#/widgets/tabs/TabPane';
import { TabBadgeView } from '../badges/TabBadgeView';
import type { HomeTab } from './homeTabs';

interface TabPageProps {
  organisation?: string;
  tab: HomeTab;
  navigation: MenuNavigation;
  menuUpdate: number;
}

/** Drawn anew only for a reason of its own, not for each change of the tab. */
const TabPage = memo(({ tab, navigation, ...extra }: TabPageProps) => (
  <PlacedView entry={tab.entry} navigation={navigation} view={tab.page} extra={extra} />
));

interface Props {
  /** Whose home it is, where all tabs belong to one. */
  organisation?: string;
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
  /** What was drawn meanwhile had the menu and the counts of another project. */
  const [returns, setReturns] = useState(0);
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
      <OfflineManagerInitView onReturn={() => setReturns(returns + 1)} />
      {tabs.length > 1 && !isFull && (
        <BottomTabBar
          tabs={tabs.map(({ entry }) => entry)}
          activeIndex={activeIndex}
          onChange={choose}
          // Each change of the tab asks for the counts anew.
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
  // The tabs come before the page to keyboards and screen readers, and stand at its foot.
  home: { flex: 1, flexDirection: 'column-reverse', backgroundColor: color.page },
});
