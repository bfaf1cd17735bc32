/*
 * Holds the table that assigns types of reports to sections and says how each section is titled,
 * filled, badged, corrected and hidden. Views look up a section by operateType and call its
 * functions with a trace, so the table itself keeps no state. A badge comes from the trace's own
 * formState or, in some sections and only for the newest report, from fields of the node. Texts
 * stay untranslated here, because they also serve as keys for lookups and comparisons.
 */
import type { PageName } from '#/core/pages';
import type { TenantCustomConfig } from '#/core/tenantConfig';
import { stateTag } from '#/core/tokens';
import type { StateColours } from '#/records';
import type { DelayFeedback, PlanNode, PlanNodeTrace } from '#/services/plans';
import { expectedFinish, expectedStart, feedbackOf } from '../node/feedback';
import { getShowTime } from '../node/states';

export interface Badge {
  text: string;
  colours: StateColours;
}

const badgeColours: Record<string, StateColours> = {
  已通过: stateTag.done,
  确认: stateTag.done,
  属实: stateTag.done,
  审批中: stateTag.waiting,
};

/**
 * A text without an entry in the map, such as 退回, gets the colours of stateTag.act.
 */
const badge = (text: string): Badge => ({ text, colours: badgeColours[text] ?? stateTag.act });

/** The badge for the state of an approval. */
export const flowBadge = (state?: string | null): Badge | undefined => (state ? badge(state) : undefined);

/** The badge for an auditor's verdict, or for a report that waits for one. */
export function approvalBadge(operation?: string | null): Badge | undefined {
  // With 填报 the report is still to be made, so there is no verdict to show.
  if (!operation || operation === '填报') return undefined;
  if (operation === '审批') return badge('审批中');
  // Cuts off the two characters of the warning's kind, so 中期退回 becomes 退回 and 到期确认 becomes 确认,
  // which then finds its colours. Other operations are shown unchanged.
  return badge(/^(中期|到期)(确认|退回)$/.test(operation) ? operation.slice(2) : operation);
}

/**
 * The label is a key that the drawing code translates. A row with an undefined text is dropped
 * there, so sections can list rows without checking for values.
 */
type Row = [label: string, text: string | undefined];
type Actions = ReturnType<typeof TenantCustomConfig.planCustomConfig>['action'];

export interface FlowSection {
  title: string;
  /** The types of reports that belong to the section. */
  types: string[];
  /** `isLast` marks the newest report. If it has no state of its own, the node's state applies. */
  badge: (trace: PlanNodeTrace, node: PlanNode, isLast: boolean) => Badge | undefined;
  /**
   * Turning reason codes into names takes a hook, which these plain functions cannot call. The
   * component calls it and passes the result in.
   */
  rows: (trace: PlanNodeTrace, reasonNames: (codes?: string[]) => string) => Row[];
  /** The page on which a rejected report is corrected. */
  edit?: {
    /**
     * Also the key under which the tenant's settings and the rules for correcting a report are
     * found.
     */
    action: 'nodeStart' | 'nodeFinish' | 'delayStart' | 'delayFinish';
    page: PageName;
    /**
     * Selects the approval module that the edit page receives.
     */
    stage: 'Start' | 'Finish' | 'Delay';
  };
  /** The type of date whose reviews belong to the section. */
  dateType?: number;
  isShown?: (action: Actions) => boolean | undefined;
}

const applied = (trace: PlanNodeTrace): DelayFeedback => feedbackOf(trace.uncompletedFeedback) ?? {};

/** The rows of an application for more time. */
export const feedbackRows = (feedback: DelayFeedback, reasonNames: (codes?: string[]) => string): Row[] => [
  ['预计完成时间:', getShowTime(expectedFinish(feedback))],
  ['进度描述:', feedback.description],
  ['进度完成:', `${feedback.percent ?? 0}%`],
  ['延期原因:', reasonNames(feedback.delayReason)],
  ['未完成原因:', feedback.notCompleteReason],
  ['整改措施:', feedback.rectification],
  ['需协调任务:', feedback.taskDescription],
];

/**
 * The type itself is the label: 预计延期完成 gives a row 预计延期完成: with the reported date.
 */
const answerRows: FlowSection['rows'] = ({ operateType, precditFinishDate, operateMsg }) => [
  [`${operateType}:`, getShowTime(precditFinishDate)],
  ['需协调内容:', operateMsg],
];

/**
 * Builds the section for the verdicts on one kind of warning. For 中期 the types are 中期确认 and 中期退回.
 */
const verdicts = (kind: '中期' | '到期'): FlowSection => ({
  title: kind === '中期' ? '中期预警反馈审批' : '到期预警反馈审批',
  types: ['确认', '退回'].map((answer) => kind + answer),
  // The verdict is part of the type, so neither the trace's state nor the node is needed.
  badge: ({ operateType }) => approvalBadge(operateType),
  rows: ({ remark }) => [['审批意见:', remark]],
});

/** The sections of a node's history, in the order in which the page shows them. */
export const flowSections: FlowSection[] = [
  {
    title: '延期开始申请',
    types: ['申请延期开始'],
    // An older report without a state of its own gets no badge, because the node's state belongs
    // to the newest one.
    badge: ({ formState }, node, isLast) =>
      flowBadge(formState || (isLast && node.formDelayStartOperateFlowState) || ''),
    rows: (trace, reasonNames) => {
      const feedback = applied(trace);
      return [
        ['预计开始时间:', getShowTime(expectedStart(feedback))],
        ['预计完成时间:', getShowTime(expectedFinish(feedback))],
        ['延期原因:', reasonNames(feedback.delayReason)],
        ['延期说明:', feedback.notCompleteReason],
        ['解决措施:', feedback.rectification],
      ];
    },
    edit: { action: 'delayStart', page: 'NodeDelayStartPage', stage: 'Delay' },
    isShown: ({ delayStart }) => delayStart.enable,
  },
  {
    title: '确认开始',
    types: ['确认开始'],
    badge: ({ formState }, node, isLast) => flowBadge(formState || (isLast && node.formStartOperateFlowState) || ''),
    rows: ({ precditFinishDate }) => [['实际开始:', getShowTime(precditFinishDate)]],
    edit: { action: 'nodeStart', page: 'NodeStartPage', stage: 'Start' },
    dateType: 1,
  },
  {
    title: '中期预警反馈',
    types: ['预计延期完成', '预计按期完成'],
    // The node's operationType is used only while its warning is 'Interim', as it can refer to
    // other steps too. For the newest report, 审批 then gives 审批中 and 填报 gives no badge.
    badge: ({ formState }, { warningType, operationType }, isLast) =>
      flowBadge(formState) ?? (isLast && warningType === 'Interim' ? approvalBadge(operationType) : undefined),
    rows: answerRows,
  },
  verdicts('中期'),
  {
    title: '延期完成申请',
    types: ['申请延期'],
    // The first source with a value wins: the trace's state, the node's endOperationType, then its
    // delay flow state. As approvalBadge returns undefined for 填报, that value moves on to the
    // third.
    badge: ({ formState }, node, isLast) =>
      flowBadge(formState) ??
      (isLast ? (approvalBadge(node.endOperationType) ?? flowBadge(node.formDelayOperateFlowState)) : undefined),
    rows: (trace, reasonNames) => feedbackRows(applied(trace), reasonNames),
    edit: { action: 'delayFinish', page: 'NodeDelayFinishPage', stage: 'Delay' },
    isShown: ({ delayFinish }) => delayFinish.enable,
  },
  verdicts('到期'),
  {
    title: '确认完成',
    types: ['确认完成'],
    // A report with its own state, and any older one, depends on that state alone. For the newest
    // without one, operationType decides if the node has no warning; 填报 then means no badge, and
    // the flow state is not tried. With a warning or without an operationType, the flow state of
    // the finish applies.
    badge: ({ formState }, { warningType, operationType, formEndOperateFlowState }, isLast) => {
      if (formState || !isLast) return flowBadge(formState);
      return !warningType && operationType ? approvalBadge(operationType) : flowBadge(formEndOperateFlowState);
    },
    rows: ({ precditFinishDate }) => [['实际完成:', getShowTime(precditFinishDate)]],
    edit: { action: 'nodeFinish', page: 'NodeFinishPage', stage: 'Finish' },
    dateType: 2,
  },
  {
    title: '进度填报',
    types: ['进度填报'],
    badge: () => undefined,
    // A missing percentage reads 0%, which is a text like any other, so the row is still drawn.
    rows: ({ completionPercentage = 0 }) => [['实际完成百分比:', `${completionPercentage}%`]],
  },
];
