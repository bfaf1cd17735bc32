import type { Id } from '#/core/ids';
import { read } from '#/transport/ask';

/** Reads from the design service. The records are returned unchanged. */
const design = (scopeId: Id, path: string) => read<unknown>(`/design/${scopeId}/${path}`);

export const getDesignAchievementsEncapsulations = (scopeId: Id, id: Id) =>
  design(scopeId, `achievements/encapsulations/${id}`);

export const getDesignAchievementsEncapsulationsDocCategories = (scopeId: Id) =>
  design(scopeId, 'achievements/encapsulations/docCategories');

export const getDesignApprovals = (scopeId: Id, id: Id) => design(scopeId, `approvals/${id}`);

export const getDesignApprovalsSummariesReviewResults = (scopeId: Id, id: Id) =>
  design(scopeId, `approvals/${id}/summaries/reviewResults`);

const plans = (projectId: Id, path: string) => read<unknown>(`/design-plan/${projectId}/plans/${path}`);

export const getDesignPlanPlans = (projectId: Id, planId: Id) => plans(projectId, String(planId));

export const getDesignPlanPlansNodes = (projectId: Id) => plans(projectId, 'nodes');

export const getDesignPlanPlansNotesList = (projectId: Id, planId: Id) =>
  plans(projectId, `${planId}/nodes/list?withEditComparison=true`);
