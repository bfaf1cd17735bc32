import { type AppDispatch, updateModuleData } from '#/core/state';
import { emit } from '#/platform/events';
import { moduleUpdateKey } from '#/services/moduleData';

/** A floor was reported on: lists and overviews load anew, and so do the to-dos. */
export function tellProgress(dispatch: AppDispatch): void {
  emit('MY_TO_DO_LIST');
  emit('TASK_APPROVAL_LIST_MAIN');
  dispatch(updateModuleData(moduleUpdateKey, Date.now()));
}
