/*
 * Shows one offline queue as a page with a tab for each group of states, driven by a settings
 * object from `taskPages`. The page loads the queue through `useRecords`, and each pane filters
 * that same queue with its tab's `shows`, so an item changes tabs when its state does. A queue
 * change redraws the pane and makes the tabs count again. Bulk actions start from the menu at the
 * top right or, for main actions, from the foot bar, and both ways end in `runBulkAction`.
 */
import { useEffect, useReducer, useRef } from 'react';
import { StyleSheet, View } from 'react-native';
import { t } from '#/core/i18n';
import { inColumn } from '#/core/tokens';
import type { TaskQueue } from '#/offline/projectQueues';
import { FootBar } from '#/records';
import type { MenuNavigation } from '#/shell/menu';
import { PendingView } from '#/transport/network/PendingView';
import { BarItems } from '#/widgets/header/BarItems';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecords } from '#/widgets/lists/useRecords';
import { RowMenu } from '#/widgets/RowMenu';
import { OfflinePage, type OfflinePageProps } from '../OfflinePage';
import { isOffered, runBulkAction } from './bulkActions';
import { TaskListView } from './TaskListView';
import { type TaskPageSettings, type TaskTab, taskPages } from './taskPages';

interface PaneProps {
  tab: TaskTab;
  queue: TaskQueue;
  navigation: MenuNavigation;
  /** Called when the queue has changed. */
  onChange: () => void;
  /** Loads the queue again. */
  reload: () => void;
}

function TaskPane({ tab, queue, navigation, onChange, reload }: PaneProps) {
  // Items change inside the same queue object, so no prop differs afterwards. Raising this count
  // is what makes the pane filter the queue again and decide anew about the foot bar.
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    // Also called at once, so that the tabs learn of changes from before this pane listened.
    onChange();
    return queue.addListenerNoticeChange(() => {
      onChange();
      redraw();
    });
  }, [queue, onChange]);
  // Handed to the list as a function, because the list calls it at each load and must get the
  // states of that moment.
  const loadData = () => queue.taskItems.filter(tab.shows);
  const config = { viewType: tab.cell, cellActions: tab.cellActions };
  const shown = loadData();
  // With three failed items, nothing running and no next task, the retry button appears. Once the
  // queue runs, `main` is undefined and the foot bar gets an empty list.
  const isIdle = shown.length > 0 && !queue.isRunning && !queue.nextTask();
  const main = isIdle ? tab.actions?.filter((action) => action.isMain && isOffered(action)) : undefined;
  return (
    <View style={styles.pane}>
      <TaskListView menuItem={{ taskQuene: queue, loadData, config }} navigation={navigation} />
      <FootBar
        actions={(main ?? []).map((action) => ({
          text: t(action.title),
          tone: 'main',
          onPress: () => runBulkAction(action, queue, shown, reload),
        }))}
      />
    </View>
  );
}

/** The items of a queue, with a tab for each state and actions for all items of a tab. */
export function OfflineTaskPage({
  settings = taskPages.drawingData,
  ...page
}: OfflinePageProps & { settings?: TaskPageSettings }) {
  const { title, load, tabs } = settings;
  const { records, error, retry, reload } = useRecords({
    load: async () => [await load()],
    query: null,
    keyOf: ({ owner }) => owner,
  });
  const [queue] = records;
  // A ref is enough, because only `openMenu` reads it and a change of tab needs no new render of
  // the page. It starts with the first tab, so the menu works before `onShow` is called.
  const shown = useRef(tabs[0]);

  const openMenu = () => {
    const tab = shown.current;
    const actions = (tab?.actions ?? []).filter(isOffered);
    if (!queue || !tab || !actions.length) return;
    const rows = actions.map((action) => ({ key: action.title, title: t(action.title) }));
    RowMenu.sheet(rows, (chosen) => {
      const action = actions.find((one) => one.title === chosen);
      // Filters again, since the queue may have changed while the sheet was open.
      if (action) runBulkAction(action, queue, queue.taskItems.filter(tab.shows), reload);
    });
  };
  const content = () => {
    if (!queue) return <PendingView error={error} onRetry={retry} />;
    const countTabs = async () =>
      Object.fromEntries(tabs.map((tab) => [tab.moduleKey, queue.taskItems.filter(tab.shows).length]));
    return (
      <StateTabs
        tabs={tabs.map((tab) => ({ ...tab, title: t(tab.name), state: tab.moduleKey }))}
        loadCounts={countTabs}
        onShow={(tab) => {
          shown.current = tab;
        }}
        renderList={(tab, { onReload }) => (
          <TaskPane {...{ tab, queue, reload }} onChange={onReload} navigation={page.navigation} />
        )}
      />
    );
  };
  const hasActions = tabs.some(({ actions }) => actions);
  return (
    <OfflinePage
      {...page}
      title={t(title)}
      right={hasActions && <BarItems.RightBarItem text={t('更多')} onPress={openMenu} />}
    >
      <View style={styles.column}>{content()}</View>
    </OfflinePage>
  );
}

const styles = StyleSheet.create({ column: { flex: 1, ...inColumn.form }, pane: { flex: 1 } });

/**
 * Must be called at module level, as below. A call during rendering would create a new component
 * type each time, and React would mount the page afresh.
 */
const pageOf = (settings: TaskPageSettings) => (props: OfflinePageProps) => (
  <OfflineTaskPage {...props} settings={settings} />
);

export const OfflineBasicDataTaskPage = pageOf(taskPages.basicData);
export const OfflineTaskTaskPage = pageOf(taskPages.todoData);
export const OfflineDrawingDataTaskPage = pageOf(taskPages.drawingData);
export const OfflineFormDataTaskPage = pageOf(taskPages.formData);
