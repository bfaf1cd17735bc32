import { TenantCustomConfig } from '#/core/tenantConfig';
import { BrowseAll, hasRights } from '../actionRights';

const words: Record<string, string> = { PLAN_MONTH: '_Month', PLAN_WEEK: '_Week' };

/** Returns the module for approving a step of a plan, or null if the tenant or the user has no approvals. */
export const loadProgressManagementApprovalModuleCode = (planType?: string, stage = 'Start'): string | null => {
  const approves =
    hasRights('Tellan_Progress_Management_Approval', [BrowseAll]) && TenantCustomConfig.planCustomConfig().flow.enable;
  return approves ? `Tellan${words[planType ?? ''] ?? ''}_Plan_${stage}_Flow` : null;
};
