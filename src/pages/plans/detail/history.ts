import type { Id } from '#/core/ids';
import { predicates } from '#/rights/predicates';
import {
  getNodeHistory,
  getNodeReviews,
  getNodeSupervisions,
  type PlanNode,
  type PlanNodeReview,
  type PlanNodeTrace,
  type PlanSupervision,
} from '#/services/plans';

export interface NodeHistory {
  traces: PlanNodeTrace[];
  reviews: PlanNodeReview[];
  supervisions: PlanSupervision[];
}

/** What was reported on a node and said to it, oldest first. Reviews are for those who may see approvals. */
export async function loadHistory(projectId: Id, { id, planId, traceId }: PlanNode): Promise<NodeHistory> {
  const [traces, reviews, supervisions] = await Promise.all([
    traceId ? getNodeHistory({ projectId, traceId }) : [],
    predicates.isProgressManagementApprovalShow() ? getNodeReviews({ projectId, taskId: id }) : [],
    planId && predicates.isProgressManagementSupervision()
      ? getNodeSupervisions({ projectId, planId, taskId: id })
      : [],
  ]);
  return { traces, reviews, supervisions };
}
