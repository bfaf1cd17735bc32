/*
 * Builds the button for editing a rejected report, or an empty list as soon as one check fails.
 * The section, the state of the report and the tenant's setting are checked in turn before the
 * params for the edit page are put together.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { RecordAction } from '#/records';
import type { PlanNode, PlanNodeTrace } from '#/services/plans';
import { approvalOf } from '../node/actions';
import { approvedReports, HIDDEN, REJECTED } from '../node/rules';
import type { FlowSection } from './sections';

/** The action that corrects a rejected report, for users who may still report on the node. */
export function correctionActions({ edit }: FlowSection, trace: PlanNodeTrace, node: PlanNode): RecordAction[] {
  if (!edit) return [];
  const { stateOf, flowState } = approvedReports[edit.action];
  // The node's flow state applies only if the trace has none of its own. It does not say which
  // report it belongs to, so callers pass the newest one.
  if ((trace.formState || node[flowState]) !== REJECTED || stateOf(node) === HIDDEN) return [];
  // Editing is allowed unless the tenant turns it off.
  const { allowEdit = true } = TenantCustomConfig.planCustomConfig().action[edit.action];
  if (!allowEdit) return [];
  const title = TenantCustomConfig.titleOf('planConfig', 'action', edit.action);
  const params = { item: node, traceItem: trace, moduleCode: approvalOf(node, edit.stage), title };
  return [{ text: t('修改'), tone: 'main', onPress: () => storage.pushNext(null, edit.page, params) }];
}
