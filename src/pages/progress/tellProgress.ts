import { type AppDispatch, updateModuleData } from '#/core/state';
import { moduleUpdateKey } from '#/pages/common/lists/moduleData';
import { emit } from '#/platform/events';

/** A floor was reported on: lists and overviews load anew, and so do the to-dos. */
export function tellProgress(dispatch: AppDispatch): void {
  emit('MY_TO_DO_LIST');
  emit('TASK_APPROVAL_LIST_MAIN');
  dispatch(updateModuleData(moduleUpdateKey, Date.now()));
}
