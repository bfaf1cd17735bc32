/*
 * Loads the nodes of a plan or of one period and shows them in tabs. The all, warning and filter
 * tabs are views of the same loaded records, narrowed on the device, while the supervision tab
 * loads its own list. After each load the new records add choices to the filter, which lives in
 * the tab objects. The list loads again on UPDATE_PROCESS_LIST or when a tab comes back into
 * sight.
 */
import { use, useEffect, useRef, useState } from 'react';
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { predicates } from '#/rights/predicates';
import { getMonthWeekNodeList, getProcessNodeList, type PlanNode } from '#/services/plans';
import { FailedView } from '#/widgets/lists/FailedView';
import { RecordList } from '#/widgets/lists/RecordList';
import { type StateTab, StateTabs } from '#/widgets/lists/StateTabs';
import { type Records, useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { LoadingView } from '#/widgets/overlay/LoadingView';
import { InSight } from '#/widgets/tabs/inSight';
import { filtersOf } from '#/widgets/tabs/tabItem';
import { addChoices, isFilterValidItem, loadFilterData } from './nodeFilter';
import { ProcessNodeListCell } from './ProcessNodeListCell';
import { SupervisionList } from './SupervisionList';

/** Identifies a whole plan, or a month or week of it. */
interface NodeQuery {
  planId: string | number;
  /**
   * When set, it selects the nodes by itself: the request then carries no plan id.
   */
  periodId?: string | number;
  type?: string;
}

const ALL = 'all';
const WARNING = 'warning';
const SUPERVISION = 'supervision';
const FILTER = 'filter';

/**
 * A function, so that texts and the supervision right are read when the view is created. The
 * filter starts without nodes and therefore without levels or persons; these come from addChoices.
 */
const makeTabs = (): StateTab[] => [
  { title: t('全部'), state: ALL },
  { title: t('预警'), state: WARNING },
  ...(predicates.isProgressManagementSupervision() ? [{ title: t('督办'), state: SUPERVISION }] : []),
  {
    title: t('筛选'),
    state: FILTER,
    icon: 'icon_navigation_filter',
    config: { filterInfo: loadFilterData([]) },
  },
];

/**
 * A node that was finished late, DELAY_FINISH, no longer counts as a warning.
 */
const isLate = ({ executeStateForProject }: PlanNode) =>
  executeStateForProject === 'DELAY_START' || executeStateForProject === 'DELAY_UNFINISH';

interface NodeListProps {
  list: Records<PlanNode>;
  shows: (node: PlanNode) => boolean;
  type?: string;
}

function NodeList({ list, shows, type }: NodeListProps) {
  const { reload } = list;
  // Load again when the user returns to a tab, because others may have changed the nodes.
  const isInSight = use(InSight);
  // Starts with the current value, so the first run of the effect does not repeat the load that
  // the parent has just begun. Only a change from false to true reloads, and the ref must be
  // updated after that test.
  const wasInSight = useRef(isInSight);
  useEffect(() => {
    if (isInSight && !wasInSight.current) reload();
    wasInSight.current = isInSight;
  }, [isInSight, reload]);
  return (
    <RecordList
      list={{ ...list, records: list.records.filter(shows) }}
      cardWidth={380}
      contentStyle={styles.list}
      empty={<NoDataView text={t('暂无节点数据')} />}
      renderRow={({ item }) => <ProcessNodeListCell item={item} refreshData={reload} type={type} />}
    />
  );
}

/** The nodes of a plan, with tabs for all nodes, for warnings, for supervisions and for a filter. */
export function PlanNodeListView({ planId, periodId, type }: NodeQuery) {
  const list = useRecords({
    load: (_page, { planId: plan, periodId: period, projectId }) =>
      period ? getMonthWeekNodeList({ projectId, id: period }) : getProcessNodeList({ projectId, planId: plan }),
    query: { projectId: storage.loadProject(), planId, periodId },
    reloadOn: ['UPDATE_PROCESS_LIST'],
  });
  // Once there are nodes, a reload or a failed reload keeps the tabs on screen instead of
  // replacing them with a full-page view.
  const hasNodes = list.records.length > 0;
  // Created once, because the tabs keep their filters when the list loads again.
  const [tabs] = useState(makeTabs);
  // Changes the filters in place. Repeating it is harmless, because addChoices skips values that
  // are already offered.
  useEffect(() => {
    for (const filter of filtersOf(tabs)) addChoices(filter, list.records);
  }, [tabs, list.records]);
  if (!hasNodes && list.loading !== undefined) return <LoadingView />;
  if (!hasNodes && list.error) return <FailedView error={list.error} onRetry={list.retry} />;
  return (
    <StateTabs
      tabs={tabs}
      renderList={({ state, filterInfo }) => {
        // Asks by plan id alone, so an open month or week does not narrow this tab.
        if (state === SUPERVISION) return <SupervisionList planId={planId} />;
        const shows = (node: PlanNode) => {
          if (state === WARNING) return isLate(node);
          // The tab for all nodes accepts every node. The filter tab does the same until values
          // are chosen, because an empty object sets no condition.
          return state !== FILTER || isFilterValidItem(node, filterInfo?.values ?? {});
        };
        return <NodeList {...{ list, shows, type }} />;
      }}
    />
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
