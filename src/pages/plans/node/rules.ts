import { EditionConfig } from '#/core/edition';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { isMe } from '#/rights/persons';
import { predicates } from '#/rights/predicates';
import type { PlanNode } from '#/services/plans';

/** A button is missing, grey because somebody else has to act first, or ready. */
export const HIDDEN = 0;
const LOCKED = 1;
export const READY = 2;
export type ButtonState = typeof HIDDEN | typeof LOCKED | typeof READY;

export const APPROVING = '审批中';
export const REJECTED = '已驳回';
/** An application for more time that can't be sent again. */
export const REFUSED = '不通过';
/** The auditor has to judge a report, or the responsible side to make one. */
const JUDGE = '审批';
const REPORT = '填报';

const isReporter = ({ feedbackUserId, responsiblePersonId }: PlanNode) => isMe(feedbackUserId || responsiblePersonId);

const isOneOf = (states: (string | null | undefined)[], words: string[]) =>
  states.some((state) => !!state && words.includes(state));

const awaitsVerdict = ({ operationType, endOperationType }: PlanNode) =>
  isOneOf([operationType, endOperationType], [JUDGE]);

type Action = 'nodeStart' | 'nodeFinish' | 'delayStart' | 'delayFinish';

/** Of an action that the plan's settings allow until the date that it leads to is there. */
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

/** The reports that may need an approval: who may make them, and how that approval stands. */
export const approvedReports = {
  nodeStart: { stateOf: getStartButtonState, flowState: 'formStartOperateFlowState' },
  delayStart: { stateOf: getDelayStartButtonState, flowState: 'formDelayStartOperateFlowState' },
  nodeFinish: { stateOf: getFinishButtonState, flowState: 'formEndOperateFlowState' },
  delayFinish: { stateOf: getDelayFinishButtonState, flowState: 'formDelayOperateFlowState' },
} as const;

/** Of both answers to an interim warning. */
function getInterimEarlyWarningButtonState(node: PlanNode): ButtonState {
  if (node.actualEndDate || node.warningType !== 'Interim' || !isReporter(node)) return HIDDEN;
  const { formEndOperateFlowState, formDelayOperateFlowState } = node;
  if (isOneOf([formEndOperateFlowState, formDelayOperateFlowState], [APPROVING]) || awaitsVerdict(node)) return LOCKED;
  return node.operationType === REPORT ? READY : HIDDEN;
}

/** Which warning's answer the user has to judge as the auditor; never both. */
export function verdictKind(node: PlanNode): '中期' | '到期' | undefined {
  if (!isMe(node.auditingPersonId)) return undefined;
  if (node.warningType === 'End') {
    return (node.endOperationType ?? node.operationType) === JUDGE ? '到期' : undefined;
  }
  return node.warningType === 'Interim' && node.operationType === JUDGE ? '中期' : undefined;
}

export const isShowInterimButton = (node: PlanNode): boolean => getInterimEarlyWarningButtonState(node) === READY;

/** Asks for more time once the warning of a node that is due has come. */
export const isShowEndButton = (node: PlanNode): boolean =>
  node.warningType === 'End' && getDelayFinishButtonState(node) === READY;

export const isShowReviewButton = ({
  actualStartDate,
  actualEndDate,
}: Pick<PlanNode, 'actualStartDate' | 'actualEndDate'>): boolean =>
  predicates.isProgressManagementReview() && !!(actualStartDate || actualEndDate);
