/*
 * Lists the supervisions of a plan, each on a card of the node it concerns, with the person
 * responsible and the reply or its deadline. The loader brings every record into one shape with a
 * node, and the cells rely on that. UPDATE_PROCESS_LIST loads the list again.
 */
import { StyleSheet } from 'react-native';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import { RecordCard } from '#/records';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import { getSupervisions, type PlanNode, type PlanSupervision } from '#/services/plans';
import { RecordList } from '#/widgets/lists/RecordList';
import { useRecords } from '#/widgets/lists/useRecords';
import { NoDataView } from '#/widgets/NoDataView';
import { getShowTime } from '../node/states';
import { NodeDates, NodeHeader, openNode } from './ProcessNodeListCell';

/** A node under supervision. */
function NodeSupervisionListCell({ item, node }: { item: PlanSupervision; node: PlanNode }) {
  // The first id that is set decides alone. If responsiblePersonId names someone else, a matching
  // feedbackUserId does not give the user the reply button.
  const canReply = !item.hasReply && isMe(item.responsiblePersonId || item.feedbackUserId || item.responsibleUserId);
  const reply = () => storage.pushNext(null, 'NodeSupervisionReplyPage', { item });
  // The second line drops missing parts before joining, so no stray gap remains. A reply replaces
  // the deadline. The dates get a copy of the node without delay request and feedback, which
  // removes those two lines from this card only.
  return (
    <RecordCard
      header={<NodeHeader node={node} />}
      label={node.name}
      lines={[
        `${t('督办描述: ')}${item.description ?? ''}`,
        [
          item.responsibleUserName && `${t('责任人:')} ${item.responsibleUserName}`,
          item.hasReply ? t('已回复') : item.replyDate && `${t('回复期限:')} ${getShowTime(item.replyDate)}`,
        ]
          .filter(Boolean)
          .join('  '),
      ]}
      actions={canReply ? [{ text: t('回复'), tone: 'main', onPress: reply }] : []}
      onPress={() => openNode(node)}
    >
      <NodeDates node={{ ...node, formDelayOperateFlowState: undefined, uncompletedFeedback: undefined }} />
    </RecordCard>
  );
}

/** The supervisions of the nodes of a plan. */
export function SupervisionList({ planId }: { planId: Id }) {
  const list = useRecords({
    load: async (_page, query) => {
      // Read inside the loader, so each reload uses the right as it is then.
      const showAll = predicates.isProgressManagementSupervisionAll();
      const all = await getSupervisions({ ...query, showAll });
      // The node may arrive as `planTaskInfo` or as `taskInfo`; the second is used only when the
      // first is undefined. A supervision with neither is dropped, so each row has a node to draw.
      return all.flatMap(({ taskInfo, planTaskInfo = taskInfo, ...one }) =>
        planTaskInfo ? { ...one, planTaskInfo } : [],
      );
    },
    query: { projectId: storage.loadProject(), planId },
    reloadOn: ['UPDATE_PROCESS_LIST'],
  });
  return (
    <RecordList
      list={list}
      cardWidth={380}
      contentStyle={styles.list}
      empty={<NoDataView text={t('暂无节点数据')} />}
      renderRow={({ item }) => <NodeSupervisionListCell item={item} node={item.planTaskInfo} />}
    />
  );
}

const styles = StyleSheet.create({ list: { paddingTop: 10 } });
