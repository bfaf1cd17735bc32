/*
 * Builds the panel of an open model: a header, a row of tabs and the body of the active one. The
 * builder holds the state and the panel subscribes to it, so taps and finished loads both arrive
 * as a new state. From that the body picks a tree with ticks, a list of places or drawings, or a
 * view for loading, failure or no data.
 */
import { useMemo, useSyncExternalStore } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { AppTheme } from '#/core/theme';
import { color, font } from '#/core/tokens';
import { AppText } from '#/widgets/AppText';
import { FailedView } from '#/widgets/lists/FailedView';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { PanelHeader } from '../PanelHeader';
import { showModelPannelByView } from '../sidePanel';
import { CheckTree } from './CheckTree';
import { ClickTree } from './ClickTree';
import type { TreeBuilder, TreeState } from './TreeBuilder';
import type { PanelTab } from './tabs';

function Tabs({
  tabs,
  active,
  onChoose,
}: {
  tabs: readonly PanelTab[];
  active: PanelTab;
  onChoose: (key: string) => void;
}) {
  return (
    <View role="tablist" style={styles.tabs}>
      {tabs.map((tab) => {
        const tint = tab === active ? AppTheme.primaryColor : color.text;
        return (
          <Pressable
            key={tab.key}
            role="tab"
            aria-selected={tab === active}
            style={styles.tab}
            onPress={() => onChoose(tab.key)}
          >
            <AppText style={[styles.tabText, { color: tint }, tab === active && styles.active]}>{t(tab.title)}</AppText>
            {tab === active && <View style={[styles.line, { backgroundColor: tint }]} />}
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * Decides between content, failure, loading and no data, in that order. Content comes first, so a
 * tab with several lists appears as soon as one of them has nodes.
 */
function TabBody({ tab, builder, state }: { tab: PanelTab; builder: TreeBuilder; state: TreeState }) {
  const { key, lists, roots } = tab;
  const { data, errors } = state;
  // Keeps the same entries while the data is unchanged, so opening a folder does not rebuild them.
  const entries = useMemo(() => tab.entries?.(data), [tab, data]);
  // Entries count after filtering: floors without any rooms leave the rooms tab empty although
  // their list is loaded.
  const isEmpty = entries ? !entries.length : lists.every((list) => !data[list]?.length);
  if (isEmpty) {
    // An empty reply is stored as an empty array, so only a list that is still loading or has
    // failed is missing. A retry clears the errors first, which brings the loading view back.
    const missing = lists.filter((list) => !data[list]);
    const failed = missing.find((list) => list in errors);
    // An error in one tree does not affect the other tabs.
    if (failed) return <FailedView error={errors[failed]} onRetry={builder.load} />;
    return missing.length ? <LoadingView type="simple" /> : <NoDataView />;
  }
  if (roots) return <CheckTree tab={key} {...{ builder, roots, state }} />;
  return <ClickTree tab={key} entries={entries ?? []} {...{ builder, state }} />;
}

interface Props {
  builder: TreeBuilder;
  tabs: readonly PanelTab[];
}

function TreePanel({ builder, tabs }: Props) {
  // Both functions are arrow fields of the builder, so they can be passed without binding. The
  // state must stay the same object between changes, or React would render again and again.
  const state = useSyncExternalStore(builder.watch, builder.getState, builder.getState);
  // Before the user has chosen a tab, or if the chosen one is not among these, the first is
  // active.
  const active = tabs.find(({ key }) => key === state.tab) ?? tabs[0];
  // The key on the body mounts a new list for each tab, which is what makes it look up its own
  // scroll position.
  return (
    <View style={styles.panel}>
      <PanelHeader title={state.name} />
      {active && <Tabs {...{ tabs, active }} onChoose={(key) => builder.chooseTab(key)} />}
      {active && <TabBody key={active.key} tab={active} {...{ builder, state }} />}
    </View>
  );
}

/** Shows the trees, rooms and drawings of an open model in the panel beside it. */
export const showTreePanel = (builder: TreeBuilder, tabs: readonly PanelTab[]): void => {
  // Retry the lists that failed before.
  if (Object.keys(builder.getState().errors).length) builder.load();
  // The chosen tab, open folders and hidden parts live in the builder, so a reopened panel shows
  // them as before.
  showModelPannelByView(<TreePanel {...{ builder, tabs }} />);
};

const styles = StyleSheet.create({
  panel: { flex: 1 },
  tabs: { height: 52, flexDirection: 'row', borderBottomWidth: 1, borderColor: color.lineDay },
  tab: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  tabText: { fontSize: font.value },
  active: { fontWeight: 'bold' },
  line: { position: 'absolute', bottom: 4, width: 28, height: 3, borderRadius: 2 },
});
