import { t } from '#/core/i18n';
import { storage } from '#/core/session';
import { TenantCustomConfig } from '#/core/tenantConfig';
import type { RecordAction } from '#/pages/common/records';
import { predicates } from '#/rights/predicates';
import type { PlanNode } from '#/services/plans';
import { Toast } from '#/widgets/Toast';
import {
  type ButtonState,
  getDelayFinishButtonState,
  getDelayStartButtonState,
  getFinishButtonState,
  getStartButtonState,
  HIDDEN,
  isShowEndButton,
  isShowFinishButton,
  isShowInterimButton,
  isShowReviewButton,
  READY,
  verdictKind,
} from './rules';

/** The approval of a stage, where the plan and the user have one. */
export const approvalOf = (node: PlanNode, stage: 'Start' | 'Finish' | 'Delay') =>
  predicates.loadProgressManagementApprovalModuleCode(node.type, stage) ?? undefined;

type Make = (node: PlanNode) => RecordAction;

const opens =
  (text: string, page: string, tone: RecordAction['tone'], params: (node: PlanNode) => object = () => ({})): Make =>
  (node) => ({
    text: t(text),
    tone,
    onPress: () => storage.pushNext(null, page, { item: node, ...params(node) }),
  });

const titles = () => TenantCustomConfig.planCustomConfig().action;

export const start = opens('确认开始', 'NodeStartPage', 'main', (node) => ({
  moduleCode: approvalOf(node, 'Start'),
  title: titles().nodeStart.title,
}));
const delayStart = opens('申请延期开始', 'NodeDelayStartPage', 'second', (node) => ({
  moduleCode: approvalOf(node, 'Delay'),
  title: titles().delayStart.title,
}));
export const finish = opens('确认完成', 'NodeFinishPage', 'main', (node) => ({
  moduleCode: approvalOf(node, 'Finish'),
}));
const delayFinish = opens('申请延期完成', 'NodeDelayFinishPage', 'second', (node) => ({
  moduleCode: approvalOf(node, 'Delay'),
  title: titles().delayFinish.title,
}));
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
const supervise = opens('督办', 'NodeSupervisionPage', 'main');

const either = (isShown: boolean, ...makes: Make[]) => (isShown ? makes : []);

/** What the user can do with a node in a list, the most important last. */
export const cardActions = (node: PlanNode): RecordAction[] =>
  [
    ...either(isShowInterimButton(node), ...answers),
    ...either(isShowEndButton(node), askForTime),
    ...either(!!verdictKind(node), ...verdicts),
    ...either(isShowFinishButton(node) && getFinishButtonState(node) === READY, finish),
    ...either(TenantCustomConfig.isPlanV2() && isShowReviewButton(node), review),
    ...either(
      predicates.isProgressManagementSupervision() && predicates.isProgressManagementSupervisionModify(),
      supervise,
    ),
  ].map((make) => make(node));

/** A button that is grey says why. */
const inState = (state: ButtonState, make: Make) => (node: PlanNode) => {
  if (state === HIDDEN) return [];
  const action = make(node);
  if (state === READY) return [action];
  return [{ text: action.text, onPress: () => Toast.info(t('审批中，请等待审批结果')) }];
};

export interface ActionGroup {
  title: string;
  actions: RecordAction[];
}

/** What the user can do on the page of a node, by what it is about; the first group is what is due now. */
export function pageActions(node: PlanNode): ActionGroup[] {
  const kind = verdictKind(node);
  const groups = [
    { title: `${kind}预警反馈审批`, actions: either(!!kind, ...verdicts).map((make) => make(node)) },
    { title: '中期预警反馈', actions: either(isShowInterimButton(node), ...answers).map((make) => make(node)) },
    {
      title: '实际开始',
      actions: [
        ...inState(getDelayStartButtonState(node), delayStart)(node),
        ...inState(getStartButtonState(node), start)(node),
      ],
    },
    {
      title: '实际完成',
      actions: [
        ...inState(getDelayFinishButtonState(node), delayFinish)(node),
        ...inState(getFinishButtonState(node), finish)(node),
      ],
    },
  ];
  return groups.filter(({ actions }) => actions.length).map((group) => ({ ...group, title: t(group.title) }));
}
