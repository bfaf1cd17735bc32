import { t } from '#/core/i18n';
import { stateTag } from '#/core/tokens';
import type { StateColours } from '#/records';
import type { ApprovalTask, StepDetail, TaskStep } from '#/services/tasks';

interface State {
  text: string;
  colours: StateColours;
}

type Words = Record<string, [text: string, colours: StateColours]>;

const { act, done, draft, waiting } = stateTag;
const tasks: Words = {
  UNSTARTED: ['未开始', draft],
  PROCESSING: ['处理中', waiting],
  REJECTED: ['已驳回', act],
  STOP: ['已终止', draft],
  ENDED: ['已完成', done],
};
const steps: Words = { ...tasks, REJECTED: ['驳回', act], STOP: ['终止', draft] };
const processors: Words = {
  PROCESSING: ['处理中', waiting],
  ENDED: ['同意', done],
  CONDITION: ['意见', done],
  REJECTED: ['驳回', act],
  STOP: ['终止', act],
};
const recipients: Words = { PROCESSING: ['未阅', draft], ENDED: ['已阅', done] };

const toState = ([text, colours]: Words[string]): State => ({ text: t(text), colours });

const OVERTIME = 'OVERTIME';
const late: Words[string] = ['已超期', act];

/** A task that was late stays marked as late, even when it is finished. */
export const taskState = ({ state, deadLineState }: ApprovalTask): State =>
  toState(deadLineState === OVERTIME ? late : (tasks[state ?? ''] ?? ['进行中', waiting]));

export const stepState = ({ state, deadLineState }: TaskStep): State =>
  toState(state === 'PROCESSING' && deadLineState === OVERTIME ? late : (steps[state ?? ''] ?? ['已完成', done]));

/** True for people who only read the step. */
export const isRecipient = ({ processorIdentification }: StepDetail) => processorIdentification === 'RECIPIENT';

/** The state of one person in a step. Undefined before their turn. */
export function detailState(detail: StepDetail): State | undefined {
  const word = (isRecipient(detail) ? recipients : processors)[detail.state ?? ''];
  return word && toState(word);
}
