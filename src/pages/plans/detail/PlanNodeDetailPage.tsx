import { StyleSheet, View } from 'react-native';
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type Navigator, storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { space } from '#/core/tokens';
import { CardAction, DetailFrame, InfoHeading, InfoRows, StateBand } from '#/pages/common/records';
import { getNodeDetail, type PlanNode } from '#/services/plans';
import { FailedView } from '#/widgets/lists/FailedView';
import { useRecord } from '#/widgets/lists/useRecord';
import { pageActions } from '../node/actions';
import { withCurrentPeople } from '../node/rules';
import { getShowTime, lookOf } from '../node/states';
import { FlowSections } from './FlowSections';
import { loadHistory } from './history';

interface Props {
  navigation: Navigator;
  route: { key: string; params: { params: { planId: Id; taskId: Id; projectId: Id; type?: string } } };
}

const warnings = { Interim: '中期预警', End: '到期预警' };

function BasicInfo({ node }: { node: PlanNode }) {
  const { nodeLevel, responsibleDeptName } = TenantCustomConfig.planCustomConfig().detail;
  return (
    <>
      <InfoHeading text={t('基本信息')} />
      <InfoRows
        rows={[
          { leftTitle: t('任务名称:'), content: node.name, strong: true },
          { leftTitle: t('计划开始:'), content: getShowTime(node.plannedStartDate) },
          { leftTitle: t('计划完成:'), content: getShowTime(node.plannedEndDate) },
          { leftTitle: `${t(nodeLevel.title ?? '')}:`, content: node.nodeLevel },
          { leftTitle: t('前置任务:'), content: node.predecessorTask },
          { leftTitle: `${t(responsibleDeptName.title ?? '')}:`, content: node.responsibleDeptName },
          { leftTitle: t('反馈人:'), content: node.feedbackUserName },
          { leftTitle: t('主责人:'), content: node.responsibleUserName },
          { leftTitle: t('审核人:'), content: node.auditingPersonName },
        ]}
      />
    </>
  );
}

function History({ node, projectId }: { node: PlanNode; projectId: Id }) {
  const { record, error, retry } = useRecord({
    load: () => loadHistory(projectId, node),
    query: node.traceId ?? null,
    // Whatever loads the node anew loads this too.
    marker: node,
  });
  if (record) return <FlowSections node={node} history={record} />;
  return error ? <FailedView error={error} onRetry={retry} /> : null;
}

/** One node of a plan: how it stands, what was reported on it, and what the user has to do next. */
export default function PlanNodeDetailPage({ navigation, route }: Props) {
  const { planId, taskId, projectId, type } = route.params.params;
  const { record, isLoading, error, retry, reload } = useRecord({
    load: async (query) => {
      const node = withCurrentPeople(await getNodeDetail(query));
      return { ...node, type: node.type ?? type };
    },
    query: { planId, taskId, projectId },
    reloadOn: ['UPDATE_PROCESS_LIST'],
  });
  const { text, colours } = lookOf(record?.executeStateForProject);
  const [next, ...later] = record ? pageActions(record) : [];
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
      aside={record && EditionConfig.planShowNodeHistory() && <History node={record} projectId={projectId} />}
    >
      {record && (
        <>
          <StateBand
            tint={colours.text}
            text={[text, record.warningType && !record.actualEndDate && t(warnings[record.warningType])]
              .filter(Boolean)
              .join('  ')}
          />
          <BasicInfo node={record} />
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
