import { sameId } from '#/core/ids';
import type { FormTask } from './items/formTask';
import type { TodoTask } from './items/todoTask';
import { isSent, type TaskItemState, TaskItemStates } from './states';

const { isEqual, syncPending, syncWaiting, synchronized, syncFailed } = TaskItemStates;

type Subject = Pick<FormTask, 'formId' | 'dataType'>;

/** Waits for its user; what no answer came to goes out again by itself. */
export const isRefused = ({ taskItemState }: Pick<FormTask, 'taskItemState'>): boolean =>
  isEqual(taskItemState, syncFailed);

/** Whether a to-do asks for the record that a form is about. */
export const isAbout = (todo: TodoTask, { formId, dataType }: Subject): boolean =>
  sameId(todo.formId, formId) && (!dataType || dataType === todo.dataType);

/** A form that was sent has dealt with the to-do as it was then; the server may have asked for something new since. */
const answers = (form: FormTask, todo: TodoTask): boolean =>
  isAbout(todo, form) && (!isSent(form) || form.todoTime === todo.updateTime);

/** Whether a to-do could not be opened without a network, although the server has its record for the user. */
export const isMissing = ({ taskItemState, isGone }: TodoTask): boolean =>
  !isGone && !isEqual(taskItemState, TaskItemStates.finished);

/** Whether a form for the to-do has still to reach the server. */
export const isAwaited = ({ state }: TodoTask): boolean => isEqual(state, syncWaiting) || isEqual(state, syncFailed);

const stateOf = (form: FormTask): TaskItemState => {
  if (isSent(form)) return synchronized;
  return isRefused(form) ? syncFailed : syncWaiting;
};

/** Without a form, a to-do goes back to where it was before one was written; that one was sent is not forgotten. */
const withoutForm = (todo: TodoTask) => (isAwaited(todo) ? syncPending : todo.state);

/**
 * Gives each to-do the state of the form that was written for it. Only the form queue knows that state, so the two
 * cannot disagree, whenever the client ends. Returns whether any to-do has changed.
 */
export const showFormStates = (todos: TodoTask[], forms: FormTask[]): boolean => {
  const byRecord = new Map<string, FormTask[]>();
  for (const form of forms) {
    if (form.formId && !form.isDraft)
      byRecord.set(String(form.formId), [form, ...(byRecord.get(String(form.formId)) ?? [])]);
  }
  let changed = false;
  for (const todo of todos) {
    const form = byRecord.get(String(todo.formId))?.find((one) => answers(one, todo));
    const state = form ? stateOf(form) : withoutForm(todo);
    if (state === todo.state || isEqual(state, todo.state)) continue;
    todo.state = state;
    changed = true;
  }
  return changed;
};
