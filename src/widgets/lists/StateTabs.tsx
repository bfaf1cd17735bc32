import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { color } from '#/core/tokens';
import { ChosenFilters } from '../tabs/ChosenFilters';
import { TabBar } from '../tabs/TabBar';
import { TabPane } from '../tabs/TabPane';
import type { TabItem } from '../tabs/tabItem';
import { RefreshBar } from './RefreshBar';
import { type Refresh, RefreshPlace } from './refreshPlace';
import { type Counts, useCounts } from './useCounts';

export interface StateTab extends TabItem {
  title: string;
  /** Identifies the tab's records, and their number in the counts. */
  state: string;
}

interface Pane {
  /** Call this when the list is reloaded, so that the counts are too. */
  onReload: () => void;
}

interface Props<Tab extends StateTab> {
  tabs: Tab[];
  start?: number;
  loadCounts?: () => Promise<Counts | undefined>;
  /** Called with the tab that becomes visible. */
  onShow?: (tab: Tab) => void;
  renderList: (tab: Tab, pane: Pane) => ReactNode;
}

const ignore = () => undefined;

/** Tabs with one list for each state of the records. */
export function StateTabs<Tab extends StateTab>({ tabs, start = 0, loadCounts, onShow, renderList }: Props<Tab>) {
  const [active, setActive] = useState(start);
  const [counts, onReload] = useCounts(loadCounts);
  const [refresh, setRefresh] = useState<Refresh>();
  const [, redraw] = useState({});
  return (
    <View style={styles.fill}>
      <View style={styles.bar}>
        <View style={styles.tabs}>
          <TabBar
            scrollable
            tabs={tabs}
            activeIndex={start}
            getBadgeNum={({ state }) => counts[state] ?? 0}
            onTabChange={(tab, index) => {
              setActive(index);
              // The tap may have changed the tab's filter, which is stored on the tab.
              redraw({});
              onShow?.(tab);
            }}
          />
        </View>
        {refresh && <RefreshBar {...refresh} isIcon />}
      </View>
      {tabs.map((tab, index) => (
        <TabPane key={tab.state} isShown={index === active}>
          <ChosenFilters tab={tab} onChange={() => redraw({})} />
          <RefreshPlace value={index === active ? setRefresh : ignore}>{renderList(tab, { onReload })}</RefreshPlace>
        </TabPane>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', backgroundColor: color.white },
  tabs: { flex: 1, minWidth: 0 },
  fill: { flex: 1 },
});
