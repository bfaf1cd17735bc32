import { formatDate } from '#/core/date';
import { t } from '#/core/i18n';
import type { PageName } from '#/core/pages';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import { perform, type RecordAction } from '#/records';
import { predicates } from '#/rights/predicates';
import { finishNode, type PlanNode } from '#/services/plans';
import { openDatePicker } from '#/widgets/dates/DatePickerSheet';
import { Toast } from '#/widgets/overlay/Toast';
import { publishChange } from './publishChange';
import {
  APPROVING,
  type ButtonState,
  getDelayFinishButtonState,
  getDelayStartButtonState,
  getFinishButtonState,
  getStartButtonState,
  HIDDEN,
  isShowEndButton,
  isShowInterimButton,
  isShowReviewButton,
  latestStart,
  READY,
  REFUSED,
  REJECTED,
  verdictKind,
} from './rules';

/** The approval module of a stage, if the plan has one and the user may use it. */
export const approvalOf = (node: PlanNode, stage: 'Start' | 'Finish' | 'Delay') =>
  predicates.loadProgressManagementApprovalModuleCode(node.type, stage) ?? undefined;

type Make = (node: PlanNode) => RecordAction;

const opens =
  (text: string, page: PageName, tone: RecordAction['tone'], params: (node: PlanNode) => object = () => ({})): Make =>
  (node) => ({
    text: t(text),
    tone,
    onPress: () => storage.pushNext(null, page, { item: node, ...params(node) }),
  });

/** An action for a report, with the title that the tenant has set. */
const reports =
  (
    action: 'nodeStart' | 'nodeFinish' | 'delayStart' | 'delayFinish',
    page: PageName,
    tone: RecordAction['tone'],
    stage: 'Start' | 'Finish' | 'Delay',
  ): Make =>
  (node) => {
    const title = TenantCustomConfig.titleOf('planConfig', 'action', action);
    return opens(title, page, tone, () => ({ moduleCode: approvalOf(node, stage), title }))(node);
  };

const start = reports('nodeStart', 'NodeStartPage', 'main', 'Start');
const delayStart = reports('delayStart', 'NodeDelayStartPage', 'second', 'Delay');
const finish = reports('nodeFinish', 'NodeFinishPage', 'main', 'Finish');
const delayFinish = reports('delayFinish', 'NodeDelayFinishPage', 'second', 'Delay');
const askForTime = opens('申请延期', 'UndoneReasonPage', 'return', (node) => ({
  moduleCode: approvalOf(node, 'Delay'),
}));

const answer = (isOnTime: boolean) => {
  const title = isOnTime ? '预计按时完成' : '预计延期完成';
  return opens(title, 'WarnHandlePage', 'second', () => ({ title: t(title), isOnTime }));
};
const verdict = (title: '退回' | '确认') =>
  opens(title, 'WarnApprovalPage', title === '确认' ? 'main' : 'return', (node) => ({
    title: t(title),
    operateType: `${verdictKind(node)}${title}`,
  }));
const answers = [answer(false), answer(true)];
const verdicts = [verdict('退回'), verdict('确认')];
const review = opens('节点复核', 'NodeReviewPage', 'main');
const supervise = opens('督办', 'NodeSupervisionPage', 'second');

const either = (isShown: boolean, ...makes: Make[]) => (isShown ? makes : []);

/** The user's actions for a node in a list, the most important last. */
export const cardActions = (node: PlanNode): RecordAction[] =>
  [
    ...either(
      predicates.isProgressManagementSupervision() && predicates.isProgressManagementSupervisionModify(),
      supervise,
    ),
    ...either(isShowInterimButton(node), ...answers),
    ...either(isShowEndButton(node), askForTime),
    ...either(!!verdictKind(node), ...verdicts),
    // The node's page, unlike its card, can also finish a node whose start was not confirmed.
    ...either(!!node.actualStartDate && getFinishButtonState(node) === READY, finish),
    ...either(TenantCustomConfig.isPlanV2() && isShowReviewButton(node), review),
  ].map((make) => make(node));

/** Explains why the user cannot act yet: they have to wait, or to correct what they sent. */
const lockedReason = (...flowStates: (string | undefined)[]) => {
  if (flowStates.includes(APPROVING)) return t('审批中，请等待审批结果');
  if (flowStates.includes(REJECTED)) return t('申请已驳回，请在记录中修改后重新提交');
  return flowStates.includes(REFUSED) ? t('延期申请未通过') : t('审批中，请等待审批结果');
};

/** A grey button shows the reason when tapped. */
const inState = (state: ButtonState, make: Make, node: PlanNode, reason: string) => {
  if (state === HIDDEN) return [];
  const action = make(node);
  return [state === READY ? action : { text: action.text, onPress: () => Toast.info(reason) }];
};

export interface ActionGroup {
  title: string;
  actions: RecordAction[];
}

const inGroups = (groups: ActionGroup[]): ActionGroup[] =>
  groups.filter(({ actions }) => actions.length).map((group) => ({ ...group, title: t(group.title) }));

const warningGroups = (node: PlanNode): ActionGroup[] => [
  {
    title: verdictKind(node) === '到期' ? '到期预警反馈审批' : '中期预警反馈审批',
    actions: either(!!verdictKind(node), ...verdicts).map((make) => make(node)),
  },
  { title: '中期预警反馈', actions: either(isShowInterimButton(node), ...answers).map((make) => make(node)) },
];

/** The user's actions on the page of a node, grouped by subject. The first group contains those that are due now. */
export function pageActions(node: PlanNode): ActionGroup[] {
  const beforeStart = lockedReason(node.formStartOperateFlowState, node.formDelayStartOperateFlowState);
  const beforeFinish = lockedReason(node.formEndOperateFlowState, node.formDelayOperateFlowState);
  return inGroups([
    ...warningGroups(node),
    {
      title: '实际开始',
      actions: [
        // If the end was reported first, the start can still be reported, but not its delay.
        ...inState(node.actualEndDate ? HIDDEN : getDelayStartButtonState(node), delayStart, node, beforeStart),
        ...inState(getStartButtonState(node), start, node, beforeStart),
      ],
    },
    {
      title: '实际完成',
      actions: [
        ...inState(getDelayFinishButtonState(node), delayFinish, node, beforeFinish),
        ...inState(getFinishButtonState(node), finish, node, beforeFinish),
      ],
    },
  ]);
}

/** Reports the start of a node. The user only chooses the day. */
const startOnDay: Make = (node) => ({
  text: t('确认开始'),
  tone: 'main',
  onPress: () =>
    openDatePicker({
      title: t('开始时间'),
      max: latestStart(node),
      onPick: async (day) => {
        const { id, traceId } = node;
        const actualStartDate = formatDate(day, 'yyyy-MM-dd');
        const props = {
          actualStartDate,
          operateType: '确认开始',
          operatorId: storage.getMemberId(),
          taskId: id,
          traceId,
        };
        const report = { projectId: storage.loadProject(), id, props };
        if (await perform(() => finishNode(report), { busy: t('加载中...'), failed: t('提交失败') })) publishChange();
      },
    }),
});

/** Only the main action, which is the last one, is a filled button. */
const lastIsMain = (actions: RecordAction[]): RecordAction[] =>
  actions.map((action, index) => (index < actions.length - 1 ? { ...action, tone: 'second' } : action));

/** The same for tenants with the older version. */
export function olderPageActions(node: PlanNode): ActionGroup[] {
  const isDue = isShowEndButton(node);
  const finishes = either(getFinishButtonState(node) === READY, finish);
  const feedback = [
    ...either(isShowReviewButton(node), review),
    ...either(!isDue, ...finishes),
    ...either(getStartButtonState(node) === READY, startOnDay),
  ];
  return inGroups([
    ...warningGroups(node),
    { title: '到期预警反馈', actions: either(isDue, askForTime, ...finishes).map((make) => make(node)) },
    { title: '节点反馈', actions: lastIsMain(feedback.map((make) => make(node))) },
  ]);
}
