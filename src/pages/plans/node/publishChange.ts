import { emit } from '#/platform/events';

/** Updates everything that shows the node. */
export function publishChange(callback?: () => void): void {
  callback?.();
  for (const list of [
    'UPDATE_PROCESS_LIST',
    'MY_TO_DO_LIST',
    'TASK_APPROVAL_LIST_MAIN',
    'TASK_APPROVAL_LIST',
  ] as const) {
    emit(list);
  }
}
