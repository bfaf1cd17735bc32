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
  /** Why something of it is missing. */
  error?: unknown;
}

/**
 * What was reported on a node and said to it, oldest first. Reviews are for those who may see approvals; without them,
 * or what was asked about the node, the reports can still be read and corrected.
 */
export async function loadHistory(projectId: Id, { id, planId, traceId }: PlanNode): Promise<NodeHistory> {
  let error: unknown;
  const asFarAsKnown = <T>(list: Promise<T[]>): Promise<T[]> =>
    list.catch((reason) => {
      error = reason;
      return [];
    });
  const [traces, reviews, supervisions] = await Promise.all([
    traceId ? getNodeHistory({ projectId, traceId }) : [],
    predicates.isProgressManagementApprovalShow() ? asFarAsKnown(getNodeReviews({ projectId, taskId: id })) : [],
    planId && predicates.isProgressManagementSupervision()
      ? asFarAsKnown(getNodeSupervisions({ projectId, planId, taskId: id }))
      : [],
  ]);
  return { traces, reviews, supervisions, error };
}
