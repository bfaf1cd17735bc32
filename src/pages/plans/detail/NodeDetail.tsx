/*
 * Loads one node and lays out its state, basic data, actions and history in a common frame. The
 * pages that use it supply actionsOf and Reports, so the frame stays the same while the actions
 * and the drawing of the history differ. The two loads are chained: the history is requested only
 * once the node is there, because it needs the node's ids, and a reloaded node causes the history
 * to load again.
 */
import type { ComponentType } from 'react';
import { StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { space } from '#/core/tokens';
import { CardAction, DetailFrame, InfoHeading, InfoRows, StateBand } from '#/records';
import { getNodeDetail, type PlanNode } from '#/services/plans';
import { FailedView } from '#/widgets/lists/FailedView';
import { ListEnd } from '#/widgets/lists/ListEnd';
import { useRecord } from '#/widgets/lists/useRecord';
import type { ActionGroup } from '../node/actions';
import { getShowTime, lookOf } from '../node/states';
import { loadHistory, type NodeHistory } from './history';

export interface NodePageProps {
  navigation: Navigator;
  /**
   * The inner params is a key of the outer one, so callers must wrap the ids twice.
   */
  route: { key: string; params: { params: { planId: Id; taskId: Id; projectId: Id; type?: string } } };
}

/**
 * What a Reports component must accept. FlowSections and TraceList both do, which makes them
 * interchangeable here.
 */
interface HistoryProps {
  node: PlanNode;
  history: NodeHistory;
}

/**
 * The fields that NodeDetail does not name itself, unitTitle and hasActualDays, pass through its
 * rest parameter to BasicInfo.
 */
interface Props extends NodePageProps {
  /** Returns the user's actions for the node. The first group contains those that are due now. */
  actionsOf: (node: PlanNode) => ActionGroup[];
  /** Shows the reports on the node. */
  Reports: ComponentType<HistoryProps>;
  /** Title of the row with the responsible firm. */
  unitTitle: string;
  /** Also shows the node's actual dates, whatever was reported. */
  hasActualDays?: boolean;
}

/** For a node in progress. In all other cases, the state already says it. */
const warnings = { Interim: '中期预警', End: '到期预警' };

/**
 * Without hasActualDays, the two rows with actual dates stay in the list but get a falsy content
 * instead of a date.
 */
function BasicInfo({
  node,
  unitTitle,
  hasActualDays,
}: { node: PlanNode } & Pick<Props, 'unitTitle' | 'hasActualDays'>) {
  return (
    <>
      <InfoHeading text={t('基本信息')} />
      <InfoRows
        rows={[
          { leftTitle: t('任务名称:'), content: node.name, strong: true },
          { leftTitle: t('计划开始:'), content: getShowTime(node.plannedStartDate) },
          { leftTitle: t('计划完成:'), content: getShowTime(node.plannedEndDate) },
          { leftTitle: t('实际开始:'), content: hasActualDays && getShowTime(node.actualStartDate) },
          { leftTitle: t('实际完成:'), content: hasActualDays && getShowTime(node.actualEndDate) },
          { leftTitle: `${TenantCustomConfig.titleOf('planConfig', 'detail', 'nodeLevel')}:`, content: node.nodeLevel },
          { leftTitle: t('前置任务:'), content: node.predecessorTask },
          { leftTitle: `${t(unitTitle)}:`, content: node.responsibleDeptName },
          { leftTitle: t('反馈人:'), content: node.feedbackUserName },
          { leftTitle: t('主责人:'), content: node.responsibleUserName },
          { leftTitle: t('审核人:'), content: node.auditingPersonName },
        ]}
      />
    </>
  );
}

function History({ node, projectId, Reports }: { node: PlanNode; projectId: Id } & Pick<Props, 'Reports'>) {
  // The query alone would not notice a refreshed node, since its traceId usually stays the same.
  // The marker does, because each load of the node builds a new object.
  const { record, error, retry, reload } = useRecord({
    load: () => loadHistory(projectId, node),
    query: node.traceId ?? null,
    // Load the history again whenever the node was loaded again.
    marker: node,
  });
  // Before the first success there is nothing to keep on screen, so an error takes the whole place
  // and loading shows nothing.
  if (!record) return error ? <FailedView error={error} onRetry={retry} /> : null;
  // Two kinds of error meet at the end of the list. The outer one means that the load itself
  // failed, and is retried; record.error means that the reports arrived but reviews or
  // supervisions did not, and a reload fetches all of them again.
  return (
    <>
      <Reports node={node} history={record} />
      <ListEnd error={error ?? record.error} onRetry={error ? retry : reload} />
    </>
  );
}

/** A node of a plan: its state, its reports and the user's next actions. */
export function NodeDetail({ navigation, route, actionsOf, Reports, ...info }: Props) {
  const { planId, taskId, projectId, type } = route.params.params;
  const { record, isLoading, error, retry, reload } = useRecord({
    load: async (query) => {
      const node = await getNodeDetail(query);
      // The type from the service wins. The one from the route fills in only if the node has null
      // or undefined.
      return { ...node, type: node.type ?? type };
    },
    query: { planId, taskId, projectId },
    reloadOn: ['UPDATE_PROCESS_LIST'],
  });
  // Also runs before the node is loaded, with an undefined state, because the header needs a
  // colour from the first render on.
  const { text, colours } = lookOf(record?.executeStateForProject);
  // The first group goes to the frame as its main actions, the others are drawn below the basic
  // data, each under its title. There, an action that has a tone gets 'second', so it does not
  // compete with the main ones. With no record or no groups, next is undefined.
  const [next, ...later] = record ? actionsOf(record) : [];
  // The band joins the state and the warning with two spaces. The warning counts only in state
  // 'ON_SCHEDULE_START': with 'Interim' it adds 中期预警, and in other cases the filter drops the
  // empty part, so no separator is left over.
  return (
    <DetailFrame
      title={t('节点详情')}
      headerColor={colours.text}
      onBack={() => storage.goBack(navigation, route.key)}
      error={error}
      onRetry={retry}
      onRefresh={reload}
      isLoading={isLoading}
      actions={next?.actions}
      band={
        record && (
          <StateBand
            tint={colours.text}
            text={[
              text,
              record.warningType &&
                record.executeStateForProject === 'ON_SCHEDULE_START' &&
                t(warnings[record.warningType]),
            ]
              .filter(Boolean)
              .join('  ')}
          />
        )
      }
      aside={record && EditionConfig.planShowNodeHistory() && <History node={record} {...{ projectId, Reports }} />}
    >
      {record && (
        <>
          <BasicInfo node={record} {...info} />
          {later.map(({ title, actions }) => (
            <View key={title}>
              <InfoHeading text={title} />
              <View style={styles.actions}>
                {actions.map((action) => (
                  <CardAction key={action.text} action={{ ...action, tone: action.tone && 'second' }} />
                ))}
              </View>
            </View>
          ))}
        </>
      )}
    </DetailFrame>
  );
}

const styles = StyleSheet.create({
  actions: {
    flexDirection: 'row',
    justifyContent: 'flex-end',
    gap: 12,
    paddingHorizontal: space.row,
    paddingBottom: 12,
  },
});
