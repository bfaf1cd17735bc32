/*
 * Lists the plans of the current project and leads from them to their nodes. Each plan is a card,
 * and the tenant's configuration decides whether a tap opens the whole plan at once or unfolds a
 * button for each entry of ways. Both routes end in open, which passes the plan and the chosen
 * type to the page that the configuration names.
 */
import { useState } from 'react';
import { Image, StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import { namedPage } from '#/core/pages';
import { type Navigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { color, size } from '#/core/tokens';
import { RecordCard } from '#/records';
import { getProcessPlanList, type Plan } from '#/services/plans';
import { loadIcon } from '#/widgets/icons/icons';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { Page } from '#/widgets/Page';

/**
 * The titles are translated when the buttons are drawn, not when the module loads.
 */
const ways = [
  { type: 'all', title: '总计划' },
  { type: 'month', title: '月计划' },
  { type: 'week', title: '周计划' },
];

/** A plan. A tap offers its nodes as a whole, by month and by week. */
function PlanCard({ plan, isOnly }: { plan: Plan; isOnly: boolean }) {
  // If there is only one plan, it is open from the start.
  const [isOpen, setIsOpen] = useState(isOnly);
  // type comes last so that it wins over a field of the same name in the plan.
  const open = (type: string) =>
    storage.pushNext(null, namedPage(TenantCustomConfig.planProcessListPage()), { ...plan, type });
  // With this setting isOpen has no effect: even an only plan shows no buttons, its arrow points
  // right, and a tap opens 'all'.
  const showsWholePlanOnly = TenantCustomConfig.planAllOnly();
  const title = plan.planName || plan.code || '';
  const arrow = showsWholePlanOnly ? 'icon_arrow_right_gray' : isOpen ? 'icon_menu_arrow_up' : 'icon_menu_arrow_down';
  return (
    <RecordCard
      title={title}
      isName
      icon="icon_plan_node_leading"
      label={title}
      state={<Image source={loadIcon(arrow)} style={styles.arrow} tintColor={color.hint} />}
      actions={
        isOpen && !showsWholePlanOnly
          ? ways.map((way) => ({ text: t(way.title), tone: 'second', onPress: () => open(way.type) }))
          : []
      }
      onPress={() => (showsWholePlanOnly ? open('all') : setIsOpen(!isOpen))}
    />
  );
}

/** The plans of the project. */
export default function ProcessMainPage({ navigation }: { navigation: Navigator }) {
  // The page number is ignored, since the request is made for the project alone.
  const list = useRecords({
    load: (_page, projectId) => getProcessPlanList({ projectId }),
    query: storage.loadProject(),
  });
  return (
    <Page navigation={navigation} title={t('进度管理')}>
      <RecordList
        list={list}
        contentStyle={styles.list}
        empty={<NoDataView text={t('暂无计划')} />}
        renderRow={({ item }) => <PlanCard plan={item} isOnly={list.records.length === 1} />}
      />
    </Page>
  );
}

const styles = StyleSheet.create({
  list: { paddingTop: 10 },
  arrow: { width: size.iconSmall, height: size.iconSmall },
});
