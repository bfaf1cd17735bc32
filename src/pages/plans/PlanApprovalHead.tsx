/*
 * Loads and shows what stands above an approval. The node comes first, because its traceId is
 * needed to request the history, in which the report is found by approvalId. The entry of the
 * report is placed before those of the node.
 */
import { type Id, sameId } from '#/core/ids';
import { RecordHead } from '#/records';
import { getNodeDetail, getNodeHistory } from '#/services/plans';
import { useRecord } from '#/widgets/lists/useRecord';
import { reportHead } from './detail/entries';
import { useReasonNames } from './detail/useReasonNames';
import { headOf } from './forms/NodeStepPage';

interface Props {
  projectId: Id;
  planId: Id;
  taskId: Id;
  /** The approval task of the report. */
  approvalId: Id;
}

/** Shown above an approval: the report with its reasons and photos, and the node. */
export default function PlanApprovalHead({ approvalId, ...place }: Props) {
  const reasonNames = useReasonNames();
  const { record } = useRecord({
    load: async ({ projectId, planId, taskId }) => {
      const node = await getNodeDetail({ projectId, planId, taskId });
      // A node without a traceId has no history to request; report is then undefined and only the
      // node is shown.
      const traces = node.traceId ? await getNodeHistory({ projectId, traceId: node.traceId }) : [];
      return { node, report: traces.findLast(({ flowTaskId }) => sameId(flowTaskId, approvalId)) };
    },
    query: place,
  });
  if (!record) return null;
  const { node, report } = record;
  return <RecordHead entries={[...(report ? [reportHead(report, reasonNames)] : []), ...headOf(node)]} />;
}
