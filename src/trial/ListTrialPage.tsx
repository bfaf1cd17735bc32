/*
 * Puts four independent samples behind state tabs: a paged task list with ticks, place pickers, a
 * position tree and a search page. The state of a tab is the link between the parts: it selects
 * the sample in renderList, and loadCounts returns its number under the same name. Both task
 * requests fill the project placeholder in their path from the session.
 */
import { useCallback, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useDispatch } from 'react-redux';
import type { Site } from '#/choosers/places/levels';
import { SiteSelectView } from '#/choosers/places/SiteSelectView';
import { ModuleTreeSelectView } from '#/choosers/trees/ModuleTreeSelectView';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { color, space } from '#/core/tokens';
import { rememberSearch } from '#/records/search/actions';
import { BaseSearchPage } from '#/records/search/BaseSearchPage';
import type { Page } from '#/transport/ask';
import { getData, getDataList } from '#/transport/restPlaceholders';
import { AppText } from '#/widgets/AppText';
import { PageHeader } from '#/widgets/header/PageHeader';
import { RecordList } from '#/widgets/lists/RecordList';
import type { RowInfo } from '#/widgets/lists/SectionedList';
import { StateTabs } from '#/widgets/lists/StateTabs';
import { useRecords } from '#/widgets/lists/useRecords';
import { useTicks } from '#/widgets/lists/useTicks';

interface Todo {
  id: Id;
  subject: string;
}

const todos = '/task/{projectId}/tasks/processingbyme';
/**
 * A function rather than a constant, so each request uses the project that is current at that
 * moment.
 */
const currentProject = () => ({ projectId: storage.loadProject() });

const loadCounts = async () => {
  const reply = await getData<{ BK_TODO: number }>('/task/{projectId}/tasks/countByConfig', currentProject());
  return { todo: reply?.data.BK_TODO ?? 0 };
};

function Todos({ onReload }: { onReload: () => void }) {
  const list = useRecords({
    // With two tasks to a page, a third task already needs a second page, so paging can be tried
    // with little data.
    load: async (page) => (await getDataList<Page<Todo>>(todos, { ...currentProject(), page, size: 2 }))?.data,
    query: null,
    reloadOn: ['MY_TO_DO_LIST'],
    onReload,
  });
  const ticks = useTicks<Todo>();
  // The row text and its checked state both come from ticks. It is therefore a dependency: with an
  // empty list, the rows would go on reading the ticks of the first render.
  const renderRow = useCallback(
    ({ item }: RowInfo<Todo>) => (
      <AppText role="checkbox" aria-checked={ticks.has(item)} style={styles.row} onPress={() => ticks.toggle(item)}>
        {`${ticks.has(item) ? '✓ ' : ''}${item.subject}`}
      </AppText>
    ),
    [ticks],
  );
  return <RecordList list={list} renderRow={renderRow} cardWidth={380} />;
}

function Places() {
  // The chosen site is spread back into the first picker, which makes that picker controlled. The
  // second one has a fixed segment and no callback, so its choice does not reach this component.
  const [site, setSite] = useState<Site>({});
  return (
    <View>
      <SiteSelectView {...site} selectCallback={setSite} placeholder="请选择（必填）" showStar />
      <SiteSelectView selectedSegment={{ id: 1 }} title="没有单体的标段" />
    </View>
  );
}

/**
 * Ids follow the order of the names, and the parent ids 1 and 4 are the places of the two roots in
 * it. For example, the fifth name becomes id 5, keeps only the part after the slash and gets
 * parent 4. Inserting a name before a root means adapting these numbers.
 */
const positions = ['主体', '主体/一层', '主体/二层', '装饰', '装饰/楼梯间', '装饰/外墙 (北)'].map((name, index) => ({
  id: index + 1,
  name: name.split('/').at(-1),
  parentId: name.includes('/') ? (name.startsWith('主体') ? 1 : 4) : undefined,
}));

const tree = { moduleDataKey: 'ListTrialPage', dataList: positions, search: true, multiple: true, onlyLeafCheck: true };

/**
 * The words are remembered under "trial", the same key that the search page gets as its type.
 */
function Search() {
  const dispatch = useDispatch();
  return (
    <BaseSearchPage
      navigation={null}
      type="trial"
      search={(words) => dispatch(rememberSearch(words, 'trial'))}
      renderContent={(words) => <AppText style={styles.row}>{`找到 ${words}`}</AppText>}
    />
  );
}

const tabs = [
  { title: '待办', state: 'todo' },
  { title: '部位', state: 'site' },
  { title: '检查项', state: 'tree' },
  { title: '搜索', state: 'search' },
];

/** Lists, trees and pickers without a feature around them. Only available in a client for tests. */
export default function ListTrialPage() {
  return (
    <View style={styles.page}>
      <PageHeader title="列表和选择" onBack={() => storage.goBack(null)} />
      <StateTabs
        tabs={tabs}
        loadCounts={loadCounts}
        renderList={({ state }, pane) => {
          // The pane props carry onReload, which the task list hands on to its record hook. The
          // other samples take nothing from the pane.
          if (state === 'todo') return <Todos {...pane} />;
          if (state === 'site') return <Places />;
          if (state === 'tree') return <ModuleTreeSelectView config={tree} />;
          return <Search />;
        }}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: color.page },
  row: { margin: 6, padding: space.row, backgroundColor: color.white },
});
