import { isMe } from '#/rights/persons';
import type { ApprovalTask, StepDetail, TaskStep } from '#/services/tasks';
import { isRecipient } from '../states';

export interface OwnStep {
  step: TaskStep;
  detail: StepDetail;
}

/** What waits for the user. Who has to act and gets a copy as well acts. */
export function ownStep({ steps = [] }: ApprovalTask): OwnStep | undefined {
  const own = steps.flatMap((step) =>
    (step.stepDetails ?? [])
      .filter(({ processorId, state }) => isMe(processorId) && state === 'PROCESSING')
      .map((detail) => ({ step, detail })),
  );
  return own.find(({ detail }) => !isRecipient(detail)) ?? own[0];
}

export const onlyReads = ({ detail }: OwnStep): boolean => isRecipient(detail);

/** The step at which the task stands, for whoever has a part in it. */
export function currentStep(task: ApprovalTask): TaskStep | undefined {
  if (task.processingStepInfo) return task.processingStepInfo;
  const step = task.steps?.find(({ state }) => state === 'PROCESSING');
  const hasPart = step?.stepDetails?.some(
    ({ state, processorId, negotiations }) =>
      state === 'PROCESSING' && (isMe(processorId) || negotiations?.some(({ responderId }) => isMe(responderId))),
  );
  return hasPart ? step : undefined;
}
