/*
 * Builds the button that opens a rejected report for editing, or an empty list. The caller
 * supplies the state, and the section's edit entry names the action, the page and the approval
 * stage. The button needs a rejected state, a rule that does not hide the action for this node,
 * and a tenant that allows editing.
 */
import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { RecordAction } from '#/pages/common/records';
import type { PlanNode, PlanNodeTrace } from '#/services/plans';
import { approvalOf } from '../node/actions';
import {
  getDelayFinishButtonState,
  getDelayStartButtonState,
  getFinishButtonState,
  getStartButtonState,
  HIDDEN,
  REJECTED,
} from '../node/rules';
import type { FlowSection } from './sections';

/**
 * One rule for each action that a section's edit entry can name. A new action needs an entry here
 * too.
 */
const stateOf = {
  nodeStart: getStartButtonState,
  delayStart: getDelayStartButtonState,
  nodeFinish: getFinishButtonState,
  delayFinish: getDelayFinishButtonState,
};

/** The way to correct a report that was rejected, for whoever made it. */
export function correction(
  { edit }: FlowSection,
  trace: PlanNodeTrace,
  node: PlanNode,
  state?: string,
): RecordAction[] {
  if (!edit || state !== REJECTED || stateOf[edit.action](node) === HIDDEN) return [];
  const settings = TenantCustomConfig.planCustomConfig().action[edit.action];
  // A setting that is left out counts as not allowed.
  if (!settings.allowEdit) return [];
  const params = { item: node, traceItem: trace, moduleCode: approvalOf(node, edit.stage), title: settings.title };
  return [{ text: t('修改'), tone: 'main', onPress: () => storage.pushNext(null, edit.page, params) }];
}
