import { isMe } from '#/rights/persons';
import type { ApprovalTask, StepDetail, TaskStep } from '#/services/tasks';
import { isRecipient } from '../states';

export interface OwnStep {
  step: TaskStep;
  detail: StepDetail;
}

/** The step that waits for the user. A step to act on takes precedence over one to read. */
export function ownStep({ steps = [] }: ApprovalTask): OwnStep | undefined {
  const own = steps.flatMap((step) =>
    (step.stepDetails ?? [])
      .filter(({ processorId, state }) => isMe(processorId) && state === 'PROCESSING')
      .map((detail) => ({ step, detail })),
  );
  return own.find(({ detail }) => !isRecipient(detail)) ?? own[0];
}

export const onlyReads = ({ detail }: OwnStep): boolean => isRecipient(detail);

/** The current step of a task, if the user takes part in it. */
export function currentStep(task: ApprovalTask): TaskStep | undefined {
  if (task.processingStepInfo) return task.processingStepInfo;
  const step = task.steps?.find(({ state }) => state === 'PROCESSING');
  const hasPart = step?.stepDetails?.some(
    ({ state, processorId, negotiations }) =>
      state === 'PROCESSING' && (isMe(processorId) || negotiations?.some(({ responderId }) => isMe(responderId))),
  );
  return hasPart ? step : undefined;
}
