/*
 * Turns a form into a task and moves the task from step to step as people act on it. `makeTask`
 * opens the first step and leaves the others unstarted; `act` finds the entry that a person
 * answers, records the answer and passes a decided step to `endStep`, which opens the next one or
 * closes the task. State is kept on three levels, task, step and person, and changed in place, so
 * callers see the result in the objects they hold. `waitsFor` reads the same entries to tell
 * whether a person still has something to do.
 */
import type { Project } from '../data/projects';
import type { StepSeed } from '../data/tasks';
import { Refusal } from '../refusal';

const day = 86_400_000;

type TaskState = 'UNSTARTED' | 'PROCESSING' | 'REJECTED' | 'STOP' | 'ENDED';

export interface StepDetail {
  id: number;
  processorId: string;
  processorName: string;
  processorIdentification: 'PROCESSOR' | 'RECIPIENT';
  state: TaskState | 'CONDITION';
  opinion?: string;
  processTime?: number;
  negotiations: { responderId: string }[];
}

export interface TaskStep extends Partial<StepSeed> {
  id: number;
  taskId: number;
  orderno: number;
  subject: string;
  state: TaskState;
  deadLine: number;
  deadLineState: string;
  finishTime?: number;
  nextStepId: number | '';
  stepDetails: StepDetail[];
}

/** A running task with its steps and people. */
export interface Task {
  id: number;
  projectId: string;
  deptId: string;
  deptName: string;
  subject: string;
  remark: string;
  opinion: string;
  startorId: string;
  startorName: string;
  startTime: number;
  deadLine: number;
  deadLineState: string;
  state: TaskState;
  targetId: number | string | null;
  targetType: string;
  extData: string;
  taskAttachmentInfoList: object[];
  steps: TaskStep[];
}

export interface NewTask {
  subject: string;
  remark?: string;
  opinion?: string;
  targetId?: number | string;
  targetType?: string;
  extData?: object;
  taskAttachmentPropsList?: { uploadId?: string; name?: string; extData?: unknown }[];
  /** The first step stands for the person who starts the task, and is already done. */
  steps: Partial<TaskStep>[];
}

interface Start {
  project: Pick<Project, 'id' | 'name'>;
  starter: { id: string; name: string };
  now: number;
  newId: () => number;
}

const listOf = (text = '') => text.split(',').filter(Boolean);

/** One entry for each person, who has to act or only gets a copy. */
function detailsOf(step: Partial<TaskStep>, state: StepDetail['state'], newId: () => number): StepDetail[] {
  // Ids and names are two comma-separated lists matched by position: "7,9" and "A,B" give 7 with A
  // and 9 with B. A missing name becomes an empty text.
  const entries = (ids = '', names = '', processorIdentification: StepDetail['processorIdentification']) =>
    listOf(ids).map((processorId, index) => ({
      id: newId(),
      processorId,
      processorName: listOf(names)[index] ?? '',
      processorIdentification,
      state,
      negotiations: [],
    }));
  return [
    ...entries(step.processorIds, step.processorNames, 'PROCESSOR'),
    ...entries(step.ccIds, step.ccNames, 'RECIPIENT'),
  ];
}

/** Creates a task whose first step waits for its people. */
export function makeTask(form: NewTask, { project, starter, now, newId }: Start): Task {
  const [, ...steps] = form.steps;
  if (!steps.length) throw new Refusal(400, '任务没有步骤');
  // Without an executor, nobody could end the step, and the task would stay at it for good.
  if (steps.some((one) => !one.processorIds)) throw new Refusal(400, '步骤没有执行人');
  const id = newId();
  // The ids are drawn first, because each step names its successor before that one is built.
  const ids = steps.map(() => newId());
  let due = now;
  const made = steps.map((step, index): TaskStep => {
    // Periods add up, with one day for a missing one: 2 and 3 give deadlines 2 and 5 days after
    // the start. The last one is also the deadline of the whole task.
    due += (step.period ?? 1) * day;
    const state = index ? 'UNSTARTED' : 'PROCESSING';
    return {
      ...step,
      id: ids[index] ?? 0,
      taskId: id,
      orderno: index + 1,
      subject: step.subject ?? '',
      state,
      deadLine: due,
      deadLineState: '',
      nextStepId: ids[index + 1] ?? '',
      stepDetails: detailsOf(step, state, newId),
    };
  });
  return {
    id,
    projectId: project.id,
    deptId: project.id,
    deptName: project.name,
    subject: form.subject,
    remark: form.remark ?? '',
    opinion: form.opinion ?? '',
    startorId: starter.id,
    startorName: starter.name,
    startTime: now,
    deadLine: due,
    deadLineState: '',
    state: 'PROCESSING',
    targetId: form.targetId ?? null,
    targetType: form.targetType ?? '',
    extData: JSON.stringify(form.extData ?? {}),
    taskAttachmentInfoList: (form.taskAttachmentPropsList ?? []).map(({ uploadId, ...file }, index) => ({
      id: id * 10 + index,
      ...file,
      ...(uploadId && { objectId: uploadId }),
    })),
    steps: made,
  };
}

/**
 * The role is not checked, so people who got a copy count as well.
 */
const waitingDetail = (step: TaskStep, memberId: string) =>
  step.stepDetails.find(({ processorId, state }) => processorId === memberId && state === 'PROCESSING');

export const waitsFor = ({ steps }: Task, memberId: string) => steps.some((step) => waitingDetail(step, memberId));

interface Act {
  memberId: string;
  state: 'ENDED' | 'CONDITION' | 'REJECTED' | 'STOP';
  opinion: string;
}

/** Ends a step, and with it the whole task, or starts the next step. */
function endStep(task: Task, step: TaskStep, state: Task['state']) {
  const now = Date.now();
  Object.assign(step, { state, finishTime: now });
  for (const detail of step.stepDetails) {
    // The remaining executors take over the verdict and can no longer act, while open copies can
    // still be marked as read.
    if (detail.state === 'PROCESSING' && detail.processorIdentification === 'PROCESSOR') detail.state = state;
  }
  // Just an agreement leads on. The last step has '' as its `nextStepId`, which matches no id, so
  // the task ends with it.
  const next = state === 'ENDED' && task.steps.find(({ id }) => id === step.nextStepId);
  if (!next) {
    task.state = state;
    return;
  }
  next.state = 'PROCESSING';
  for (const detail of next.stepDetails) detail.state = 'PROCESSING';
}

/** Handles a person's action on a step: agree, comment, reject, stop or mark as read. Returns the task. */
export function act(tasks: Task[], detailId: number, { memberId, state, opinion }: Act): Task {
  for (const task of tasks) {
    for (const step of task.steps) {
      const detail = step.stepDetails.find(({ id }) => id === detailId);
      if (!detail) continue;
      if (detail.processorId !== memberId) throw new Refusal(403, '该任务未分派给您，您无法处理');
      if (detail.state !== 'PROCESSING') throw new Refusal(409, '该任务已处理');
      // This must precede the search below, or the executor who acts would still count as waiting
      // and an agreement could never end the step.
      Object.assign(detail, { opinion, processTime: Date.now(), state });
      const isWaiting = step.stepDetails.some(
        (one) => one.state === 'PROCESSING' && one.processorIdentification === 'PROCESSOR',
      );
      // A comment counts as an agreement.
      const verdict = state === 'CONDITION' ? 'ENDED' : state;
      // With two executors, the first agreement leaves the step open and the second ends it, but a
      // single rejection or stop ends it at once. Answers from recipients of a copy do not end it.
      const ends = detail.processorIdentification === 'PROCESSOR' && (verdict !== 'ENDED' || !isWaiting);
      if (ends) endStep(task, step, verdict);
      return task;
    }
  }
  throw new Refusal(404, '任务不存在或已删除');
}
