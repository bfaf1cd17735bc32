import { t } from '#/core/i18n';
import { type Id, localId, sameId } from '#/core/ids';
import { isOfflineModal } from '../mode';
import { type FormTask, isAbout, isSent, projectQueues, type TaskItemState, TaskItemStates } from '../projectQueues';

const { isEqual, syncFailed, syncWaiting, synchronized } = TaskItemStates;

/** The latest form about a record that the server does not have yet. */
const unsentAbout = (formId: Id, dataType?: string): FormTask | undefined =>
  projectQueues().formDataTask.taskItems.findLast(
    (form) =>
      !isSent(form) &&
      form.dataType === dataType &&
      // A record that exists here alone is named by the form that will make it.
      (sameId(form.formId, formId) || sameId(localId(form.id), formId)),
  );

/** The record's to-do says what has become of it also after its form was deleted; not every record has one. */
const stateOf = (formId: Id, dataType?: string): TaskItemState | undefined => {
  const todo = projectQueues().taskDataTask.taskItems.find((one) => isAbout(one, { formId, dataType }));
  const form = unsentAbout(formId, dataType);
  if (!form || todo?.state) return todo?.state;
  return isEqual(form.taskItemState, syncFailed) ? syncFailed : syncWaiting;
};

/**
 * Why no further form may be written for a record that was handled offline; empty when one may. Pages hide what could be
 * done with the record while there is a text. "TaskQueueUpdate_taskDataTask" tells when it may have changed.
 */
export const checkCacheFormInfo = (formId?: Id | null, dataType?: string): string => {
  if (!formId) return '';
  // One that its project, which works online, has left here until there is a network.
  if (!isOfflineModal()) {
    return unsentAbout(formId, dataType)?.sendsItself ? t('已经存在为同步单据，不支持重复操作，请处理后重试') : '';
  }
  const state = stateOf(formId, dataType);
  if (isEqual(state, syncFailed)) return t('已经存在同步失败单据，请处理后重试');
  if (isEqual(state, syncWaiting)) return t('已经存在为同步单据，不支持重复操作，请处理后重试');
  if (isEqual(state, synchronized)) return t('已经存在已经同步单据，不支持重复操作，请处理后重试');
  return '';
};
