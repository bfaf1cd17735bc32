/*
 * Converts between the comma-separated texts in which a step stores its people and the Person
 * lists that the views edit, and builds the request body for a new task. A person's id and name
 * are linked just by their position in these texts, so the texts of a group must be written
 * together from one list. The body combines the edited steps with the template and the ids of the
 * current session.
 */
import { formatDate } from '#/core/date';
import { dayFromToday } from '#/core/days';
import type { Id } from '#/core/ids';
import { storage } from '#/core/session';
import type { RelatedForm } from '#/records/tasks/taskParams';
import type { Person } from '#/services/people';
import type { TaskStep, TaskTemplate, UploadInfo } from '#/services/tasks';

/**
 * The check is needed because ''.split(',') gives [''], which would appear as one person without a
 * name.
 */
const split = (text?: string): string[] => (text ? text.split(',') : []);
/**
 * A missing part leaves an empty place, so that later people keep their position: 'd1', undefined
 * and 'd3' become 'd1,,d3'.
 */
const join = (people: readonly Person[], part: keyof Person): string =>
  people.map((person) => person[part] ?? '').join(',');

/** The people who act on a step. All lists of the step contain them in the same order. */
export const processorsOf = (step: TaskStep): Person[] => {
  // The names set the length of the result, and the other texts are looked up by position. Where
  // one of them is shorter, that part is undefined.
  const [ids, firms, firmNames] = [step.processorIds, step.processorDeptIds, step.processorDeptNames].map(split);
  return split(step.processorNames).map((userName, at) => ({
    userId: ids?.[at],
    userName,
    deptId: firms?.[at],
    deptName: firmNames?.[at],
  }));
};

/**
 * Replaces all four texts at once, which keeps their positions in line. An empty list makes them
 * all '', and processorRoleIds stays as it was.
 */
export const withProcessors = (step: TaskStep, people: readonly Person[]): TaskStep => ({
  ...step,
  processorIds: join(people, 'userId'),
  processorNames: join(people, 'userName'),
  processorDeptIds: join(people, 'deptId'),
  processorDeptNames: join(people, 'deptName'),
});

/** The people who only read the step. */
export const copiedOf = (step: TaskStep): Person[] => {
  const ids = split(step.ccIds);
  return split(step.ccNames).map((userName, at) => ({ userId: ids[at], userName }));
};

export const withCopied = (step: TaskStep, people: readonly Person[]): TaskStep => ({
  ...step,
  ccIds: join(people, 'userId'),
  ccNames: join(people, 'userName'),
});

/**
 * A missing period or 0 counts as one day, the same minimum that the stepper allows.
 */
export const periodOf = ({ period }: TaskStep): number => period || 1;

interface Content {
  template: TaskTemplate;
  steps: readonly TaskStep[];
  opinion: string;
  /** The record that the task is about. */
  itemId?: Id;
  /**
   * Takes precedence over upload as the attachment, and its presence selects the longer extData.
   */
  form?: RelatedForm;
  upload?: UploadInfo;
}

/** The request body for a new task. Its first step belongs to the user and is already done. */
export function taskBody({ template, steps, opinion, itemId, form, upload }: Content) {
  const { subject, remark, startPos, startPosName } = template;
  const [projectId, tenantId, creatorId] = [storage.loadProject(), storage.getTenantId(), storage.getMemberId()];
  // Periods of 2, missing and 3 add up to 2 + 1 + 3 = 6, so the deadline is computed with
  // dayFromToday(6).
  const days = steps.reduce((sum, step) => sum + periodOf(step), 0);
  const attachment = form ?? upload;
  return {
    extData: form
      ? {
          file: encodeURIComponent(JSON.stringify(form)),
          fromModule: startPos,
          id: itemId,
          moduleCode: 'wait',
          projectId,
          targetId: itemId,
          targetType: startPos,
          taskTitle: '审批',
          tenantId,
          title: '待办审批',
        }
      : { projectId: String(projectId), tenantId: String(tenantId) },
    deptName: String(storage.loadCurrentProjectName()),
    templateId: template.id,
    templateName: '',
    subject,
    deadLine: formatDate(dayFromToday(days), 'yyyy-MM-dd'),
    creatorId,
    opinion,
    remark,
    state: 'UNSTARTED',
    taskAttachmentPropsList: attachment ? [attachment] : [],
    startPos,
    startPosName,
    steps: [
      {
        orderno: 0,
        period: 0,
        state: 'ENDED',
        subject,
        processorIds: String(creatorId),
        processorDeptIds: '',
        processorDeptNames: '',
      },
      ...steps,
    ],
    targetId: itemId,
    targetType: startPos,
  };
}
