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
  /** Set if a part of the history could not be loaded. */
  error?: unknown;
}

/**
 * Loads the reports on a node, its reviews and its supervisions, oldest first. Reviews need the right to see approvals.
 * If reviews or supervisions fail to load, the reports can still be read and corrected.
 */
export async function loadHistory(projectId: Id, { id, planId, traceId }: PlanNode): Promise<NodeHistory> {
  let error: unknown;
  const emptyIfFailed = <T>(list: Promise<T[]>): Promise<T[]> =>
    list.catch((reason) => {
      error = reason;
      return [];
    });
  const [traces, reviews, supervisions] = await Promise.all([
    traceId ? getNodeHistory({ projectId, traceId }) : [],
    predicates.isProgressManagementApprovalShow() ? emptyIfFailed(getNodeReviews({ projectId, taskId: id })) : [],
    planId && predicates.isProgressManagementSupervision()
      ? emptyIfFailed(getNodeSupervisions({ projectId, planId, taskId: id }))
      : [],
  ]);
  return { traces, reviews, supervisions, error };
}

/** The newest report that needs an auditor's verdict. Later ones about the start or the progress need none. */
export const reportToJudge = (traces: readonly PlanNodeTrace[]): PlanNodeTrace | undefined =>
  traces.findLast(({ operateType = '' }) => /^(预计(按期|延期)完成|申请延期|确认完成)$/.test(operateType));
