import { sameId } from '#/core/ids';
import type { FormTask } from './items/formTask';
import type { TodoTask } from './items/todoTask';
import { isSent, type TaskItemState, TaskItemStates } from './states';

const { isEqual, syncPending, syncWaiting, synchronized, syncFailed } = TaskItemStates;

type Subject = Pick<FormTask, 'formId' | 'dataType'>;

/** Whether the server has refused the form, which then waits for its user. Forms without an answer are sent again. */
export const isRefused = ({ taskItemState }: Pick<FormTask, 'taskItemState'>): boolean =>
  isEqual(taskItemState, syncFailed);

/** Whether a form is about the record of a to-do. Records of different kinds may have the same id. */
export const isAbout = (todo: TodoTask, { formId, dataType }: Subject): boolean =>
  sameId(todo.formId, formId) && dataType === todo.dataType;

/**
 * Whether a form answers a to-do. A sent form answers only the version that it was written for, because the server may
 * have asked for something new since.
 */
const answers = (form: FormTask, todo: TodoTask): boolean =>
  isAbout(todo, form) && (!isSent(form) || form.todoTime === todo.updateTime);

/** Whether a to-do cannot be opened without a network, although the user can still open its record on the server. */
export const isNotDownloaded = ({ taskItemState, isGone }: TodoTask): boolean =>
  !isGone && !isEqual(taskItemState, TaskItemStates.finished);

/**
 * Whether the device has the data of a to-do. If a later attempt to update them has failed, the earlier copy can still
 * be used. A to-do gets its `state` with its first download.
 */
export const hasCopy = ({ taskItemState, state, isGone }: TodoTask): boolean =>
  isEqual(taskItemState, TaskItemStates.finished) ||
  (Boolean(state) && !isGone && !isEqual(taskItemState, TaskItemStates.taskPending));

/** Whether a form for the to-do still has to reach the server. */
export const hasUnsentForm = ({ state }: TodoTask): boolean =>
  isEqual(state, syncWaiting) || isEqual(state, syncFailed);

const stateOf = (form: FormTask): TaskItemState => {
  if (isSent(form)) return synchronized;
  return isRefused(form) ? syncFailed : syncWaiting;
};

/** If its unsent form was deleted, a to-do is pending again. If a form was sent, the to-do keeps that state. */
const stateWithoutForm = (todo: TodoTask) => (hasUnsentForm(todo) ? syncPending : todo.state);

/**
 * Gives each to-do the state of its form. Only the form queue stores that state, so the two cannot differ, whenever the
 * client ends. Returns whether any to-do has changed.
 */
export const updateTodoStates = (todos: TodoTask[], forms: FormTask[]): boolean => {
  const byRecord = new Map<string, FormTask[]>();
  for (const form of forms) {
    if (form.formId && !form.isDraft)
      byRecord.set(String(form.formId), [form, ...(byRecord.get(String(form.formId)) ?? [])]);
  }
  let changed = false;
  for (const todo of todos) {
    const form = byRecord.get(String(todo.formId))?.find((one) => answers(one, todo));
    const state = form ? stateOf(form) : stateWithoutForm(todo);
    if (state === todo.state || isEqual(state, todo.state)) continue;
    todo.state = state;
    changed = true;
  }
  return changed;
};
