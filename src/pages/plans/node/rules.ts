import { toDate } from '#/core/date';
import { EditionConfig } from '#/core/edition';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import type { PlanNode } from '#/services/plans';

/** A button is hidden, locked because somebody else has to act first, or ready. */
export const HIDDEN = 0;
const LOCKED = 1;
export const READY = 2;
export type ButtonState = typeof HIDDEN | typeof LOCKED | typeof READY;

export const APPROVING = '审批中';
export const REJECTED = '已驳回';
/** An application for more time that cannot be sent again. */
export const REFUSED = '不通过';
/** The auditor has to judge a report, or the responsible person has to send one. */
const JUDGE = '审批';
const REPORT = '填报';

const isReporter = ({ feedbackUserId, responsiblePersonId }: PlanNode) => isMe(feedbackUserId || responsiblePersonId);

const isOneOf = (states: (string | null | undefined)[], words: string[]) =>
  states.some((state) => !!state && words.includes(state));

const awaitsVerdict = ({ operationType, endOperationType }: PlanNode) =>
  isOneOf([operationType, endOperationType], [JUDGE]);

type Action = 'nodeStart' | 'nodeFinish' | 'delayStart' | 'delayFinish';

/**
 * The state of a report's button. The button is hidden once its date exists, unless the settings allow repeated
 * reports.
 */
function buttonState(node: PlanNode, action: Action, isLocked: boolean): ButtonState {
  const { enable = true, allowRepeat } = TenantCustomConfig.planCustomConfig().action[action];
  const date = action === 'nodeStart' || action === 'delayStart' ? node.actualStartDate : node.actualEndDate;
  if (!enable || (date && !allowRepeat)) return HIDDEN;
  if (!isReporter(node) && !EditionConfig.planAllowAllOperation()) return HIDDEN;
  return isLocked ? LOCKED : READY;
}

const startIsAsked = ({ formStartOperateFlowState, formDelayStartOperateFlowState }: PlanNode) =>
  isOneOf([formStartOperateFlowState, formDelayStartOperateFlowState], [APPROVING, REJECTED]);

const finishIsAsked = ({ formEndOperateFlowState, formDelayOperateFlowState }: PlanNode) =>
  isOneOf([formEndOperateFlowState, formDelayOperateFlowState], [APPROVING, REJECTED]);

export const getStartButtonState = (node: PlanNode) => buttonState(node, 'nodeStart', startIsAsked(node));

/** The last day on which a node can have started. Its finish may be reported first. */
export const latestStart = ({ actualEndDate }: PlanNode): Date => toDate(actualEndDate) ?? new Date();

export const getDelayStartButtonState = (node: PlanNode) =>
  buttonState(node, 'delayStart', startIsAsked(node) || node.formDelayStartOperateFlowState === REFUSED);

export const getFinishButtonState = (node: PlanNode) =>
  buttonState(node, 'nodeFinish', finishIsAsked(node) || (!node.formEndOperateFlowState && awaitsVerdict(node)));

export const getDelayFinishButtonState = (node: PlanNode) =>
  buttonState(
    node,
    'delayFinish',
    finishIsAsked(node) || node.formDelayOperateFlowState === REFUSED || awaitsVerdict(node),
  );

/**
 * The reports that can need an approval, with the state of their button and the field for the state of the approval.
 */
export const approvedReports = {
  nodeStart: { stateOf: getStartButtonState, flowState: 'formStartOperateFlowState' },
  delayStart: { stateOf: getDelayStartButtonState, flowState: 'formDelayStartOperateFlowState' },
  nodeFinish: { stateOf: getFinishButtonState, flowState: 'formEndOperateFlowState' },
  delayFinish: { stateOf: getDelayFinishButtonState, flowState: 'formDelayOperateFlowState' },
} as const;

/** The state of both buttons that answer an interim warning. */
function getInterimEarlyWarningButtonState(node: PlanNode): ButtonState {
  if (node.actualEndDate || node.warningType !== 'Interim' || !isReporter(node)) return HIDDEN;
  const { formEndOperateFlowState, formDelayOperateFlowState } = node;
  if (isOneOf([formEndOperateFlowState, formDelayOperateFlowState], [APPROVING]) || awaitsVerdict(node)) return LOCKED;
  return node.operationType === REPORT ? READY : HIDDEN;
}

/** The kind of warning whose answer the user has to judge as the auditor. There is never more than one. */
export function verdictKind(node: PlanNode): '中期' | '到期' | undefined {
  if (!isMe(node.auditingPersonId)) return undefined;
  if (node.warningType === 'End') {
    return (node.endOperationType ?? node.operationType) === JUDGE ? '到期' : undefined;
  }
  return node.warningType === 'Interim' && node.operationType === JUDGE ? '中期' : undefined;
}

export const isShowInterimButton = (node: PlanNode): boolean => getInterimEarlyWarningButtonState(node) === READY;

/** Whether to offer an application for more time, after the final warning of a node. */
export const isShowEndButton = (node: PlanNode): boolean =>
  node.warningType === 'End' && getDelayFinishButtonState(node) === READY;

export const isShowReviewButton = ({
  actualStartDate,
  actualEndDate,
}: Pick<PlanNode, 'actualStartDate' | 'actualEndDate'>): boolean =>
  predicates.isProgressManagementReview() && !!(actualStartDate || actualEndDate);
