import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { isOfflineModal } from '../mode';
import { isAbout, isSent, projectQueues, TaskItemStates } from '../tasks';

const { isEqual, syncFailed, syncWaiting, synchronized } = TaskItemStates;

/** A form that its project, which works online, has left here until there is a network. */
const isDelayed = (formId: Id, dataType?: string): boolean =>
  projectQueues().formDataTask.taskItems.some(
    (form) => form.sendsItself && !isSent(form) && sameId(form.formId, formId) && form.dataType === dataType,
  );

/**
 * Why no further form may be written for a record whose to-do was handled offline; empty when one may. Pages hide what
 * could be done with the record while there is a text. "TaskQueueUpdate_taskDataTask" tells when it may have changed.
 */
export const checkCacheFormInfo = (formId?: Id | null, dataType?: string): string => {
  if (!formId) return '';
  if (!isOfflineModal()) {
    return isDelayed(formId, dataType) ? t('已经存在为同步单据，不支持重复操作，请处理后重试') : '';
  }
  const state = projectQueues().taskDataTask.taskItems.find((todo) => isAbout(todo, { formId, dataType }))?.state;
  if (isEqual(state, syncFailed)) return t('已经存在同步失败单据，请处理后重试');
  if (isEqual(state, syncWaiting)) return t('已经存在为同步单据，不支持重复操作，请处理后重试');
  if (isEqual(state, synchronized)) return t('已经存在已经同步单据，不支持重复操作，请处理后重试');
  return '';
};
