import { emit } from '#/platform/events';

/** Informs the open lists, the page of the task and the lists of to-dos that a task has changed. */
export const tasksChanged = (): void => {
  for (const name of [
    'UPDATE_STATE_ALL',
    'UPDATE_STATE_EDIT',
    'UPDATE_STATE_OVERDUE',
    'UPDATE_STATE_OVER',
    'UPDATE_STATE_FILTER',
    'UPDATE_STATE_DETAIL',
    'MY_TO_DO_LIST',
    'TASK_APPROVAL_LIST_MAIN',
  ] as const) {
    emit(name);
  }
};
