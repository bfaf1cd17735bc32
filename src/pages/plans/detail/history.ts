import type { Id } from '#/core/ids';
import { predicates } from '#/rights/predicates';
import {
  getNodeHistory,
  getNodeReviews,
  type PlanNode,
  type PlanNodeReview,
  type PlanNodeTrace,
} from '#/services/plans';

export interface NodeHistory {
  traces: PlanNodeTrace[];
  reviews: PlanNodeReview[];
}

/** What was reported on a node and said to it, oldest first. Reviews are for those who may see approvals. */
export async function loadHistory(projectId: Id, { id, traceId }: PlanNode): Promise<NodeHistory> {
  const [traces, reviews] = await Promise.all([
    traceId ? getNodeHistory({ projectId, traceId }) : [],
    predicates.isProgressManagementApprovalShow() ? getNodeReviews({ projectId, taskId: id }) : [],
  ]);
  return { traces, reviews };
}
