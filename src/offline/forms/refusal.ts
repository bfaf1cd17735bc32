import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { worksOffline } from '#/services/network/connection';
import { type FormTask, isAbout, projectQueues, type TaskItemState, TaskItemStates } from '../projectQueues';
import { unsentAbout } from './waitingForm';

const { isEqual, syncFailed, syncWaiting, synchronized } = TaskItemStates;

/** What was handed in; with what is only saved its user goes on. */
const handedInAbout = (formId: Id, dataType?: string): FormTask | undefined => {
  const form = unsentAbout(formId, dataType);
  return form?.isDraft ? undefined : form;
};

/** The record's to-do says what has become of it also after its form was deleted; not every record has one. */
const stateOf = (formId: Id, dataType?: string): TaskItemState | undefined => {
  const todo = projectQueues().taskDataTask.taskItems.find((one) => isAbout(one, { formId, dataType }));
  const form = handedInAbout(formId, dataType);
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
  if (!worksOffline()) {
    return handedInAbout(formId, dataType)?.sendsItself ? t('已经存在为同步单据，不支持重复操作，请处理后重试') : '';
  }
  const state = stateOf(formId, dataType);
  if (isEqual(state, syncFailed)) return t('已经存在同步失败单据，请处理后重试');
  if (isEqual(state, syncWaiting)) return t('已经存在为同步单据，不支持重复操作，请处理后重试');
  if (isEqual(state, synchronized)) return t('已经存在已经同步单据，不支持重复操作，请处理后重试');
  return '';
};
