/*
 * Decides which buttons the user gets for their own step, and turns the chosen verdict into a
 * request. A button puts its verdict into the form values through sets. The page then gives that
 * value to needsOpinion when it checks the form and to sendDecision when it sends it.
 */
import { EditionConfig } from '#/core/edition';
import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import type { StepButton } from '#/records';
import { type ApprovalTask, nextTask, stopTask, taskReaded, taskReject } from '#/services/tasks';
import { type OwnStep, onlyReads } from './ownStep';

export type Verdict = 'agree' | 'advance' | 'reject' | 'stop' | 'read';

/** Approvals have a target, tasks have none. */
export const isTask = ({ targetId }: ApprovalTask): boolean => !targetId;

/** The user's actions at the bottom of the page, the most important last. */
export function taskButtons(task: ApprovalTask, own: OwnStep | undefined): StepButton[] {
  if (!own) return [];
  // Comes before the edition checks, so a reader gets this single button in every edition.
  if (onlyReads(own)) return [{ text: t('已阅'), tone: 'main', sets: { verdict: 'read' } }];

  const done = isTask(task) ? t('确认完成') : t('同意');
  const ending = (verdict: Verdict, text: string): StepButton => ({
    text,
    tone: verdict === 'agree' ? 'main' : 'second',
    sets: { verdict },
    question: {
      title: t('是否{{action}}?', { action: done }),
      text: t('{{action}}后 ，状态无法恢复，请谨慎操作！', { action: done }),
      confirm: done,
    },
  });
  const agree = ending('agree', done);
  const advance = ending('advance', t('意见'));
  // The order of the edition checks matters. The first offers reject and agree, the second leaves
  // out stop, and otherwise stop, advance and agree are shown. An edition that does not define a
  // check counts as answering no.
  if (EditionConfig.isMorvisk?.()) {
    const question = { title: t('是否驳回?'), text: t('驳回后 ，状态无法恢复，请谨慎操作！'), confirm: t('驳回') };
    return [{ text: t('驳回'), tone: 'return', sets: { verdict: 'reject' }, question }, agree];
  }
  if (EditionConfig.isHideNotAgree?.()) return [advance, agree];
  const stop: StepButton = isTask(task)
    ? {
        // Not highlighted, because it ends the task for everybody.
        text: t('终止'),
        question: {
          title: t('确认将当前任务终止吗？'),
          text: t('终止后任务将关闭，状态无法恢复，请谨慎操作！'),
          confirm: t('终止'),
        },
      }
    : {
        text: t('不同意'),
        tone: 'return',
        question: {
          title: t('确认不同意当前审批吗'),
          text: t('不同意后审批流程将结束，状态无法恢复，请谨慎操作！'),
          confirm: t('不同意'),
        },
      };
  // The verdict is added here for both variants of stop, which differ just in wording and tone.
  return [{ ...stop, sets: { verdict: 'stop' } }, advance, agree];
}

/**
 * Any other value, including undefined, needs no opinion.
 */
export const needsOpinion = (verdict: unknown): boolean => verdict === 'advance' || verdict === 'reject';

/**
 * The state written into the user's own detail. 'read' and 'stop' have no entry, so sendDecision
 * must return for them before it looks here.
 */
const states = { agree: 'ENDED', advance: 'CONDITION', reject: 'REJECTED' } as const;

interface Decision {
  projectId: Id;
  own: OwnStep;
  verdict: Verdict;
  opinion: string;
  submitKey: string;
}

/** Sends the user's decision about their step. */
export function sendDecision({ projectId, own: { step, detail }, verdict, opinion, submitKey }: Decision) {
  // After a refusal, another decision is a new request, not a retry.
  const target = { projectId, id: detail.id, submitKey: `${submitKey}-${verdict}` };
  if (verdict === 'read') return taskReaded({ ...target, stepStatus: step.state, taskId: step.taskId });
  if (verdict === 'stop') return stopTask({ ...target, props: { opinion } });
  // The detail is spread first, so that the new state and opinion replace the loaded ones while
  // its other parts go back as they came.
  const props = {
    nextStep: {},
    nextStepId: step.nextStepId ?? '',
    stepDetailProps: { ...detail, state: states[verdict], opinion },
    taskAttachmentPropsList: [],
  };
  return verdict === 'reject' ? taskReject({ ...target, props }) : nextTask({ ...target, props });
}
