import { checkCacheFormInfo } from './checkCacheFormInfo';
import { loadCurrentMyOfflineTask, setCurrentTodoTaskInfo } from './currentTodo';
import { saveCacheFileKDoc, saveCacheFilePfo } from './saveFile';
import { saveCacheForm } from './saveForm';

export { checkCacheFormInfo } from './checkCacheFormInfo';
export { setCurrentTodoTaskInfo } from './currentTodo';
export { reopenForm } from './reopenForm';
export { saveCacheFileKDoc, saveCacheFilePfo } from './saveFile';
export { type OfflineForm, saveCacheForm } from './saveForm';
export { sendOrQueue } from './sendOrQueue';
export { storeFilesOf } from './storeFilesOf';

/** The functions for pages with forms in offline mode, for callers that look them up by name. @public */
export const OfflineFormCache = {
  saveCacheForm,
  saveCacheFilePfo,
  saveCacheFileKDoc,
  checkCacheFormInfo,
  loadCurrentMyOfflineTask,
  setCurrentTodoTaskInfo,
};
