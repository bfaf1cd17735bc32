import { t } from '#/core/i18n';
import { type Id, isLocalId } from '#/core/ids';
import { reachesServer, worksOffline } from '#/transport/network/connection';
import {
  type FormTask,
  isAbout,
  isRefused,
  isSentAutomatically,
  projectQueues,
  type TaskItemState,
  TaskItemStates,
} from '../projectQueues';
import { findUnsentForm } from './findUnsentForm';

const { isEqual, syncFailed, syncWaiting, synchronized } = TaskItemStates;

/** The submitted form about a record. A draft does not count, because the user continues it. */
const submittedForm = (formId: Id, dataType?: string): FormTask | undefined => {
  const form = findUnsentForm(formId, dataType);
  return form?.isDraft ? undefined : form;
};

const stateOf = (formId: Id, dataType?: string): TaskItemState | undefined => {
  const form = submittedForm(formId, dataType);
  const own = form && (isRefused(form) ? syncFailed : syncWaiting);
  // If the server answers, it knows the state of a record, except of one that exists only here. A form that waits for a
  // network is still on its way.
  if (!worksOffline())
    return (form && isSentAutomatically(form)) || isLocalId(formId) || !reachesServer() ? own : undefined;
  // The to-do has the state of the record even after its form was deleted. Not every record has a to-do.
  const todo = projectQueues().taskDataTask.taskItems.find((one) => isAbout(one, { formId, dataType }));
  return form && !todo?.state ? own : todo?.state;
};

/**
 * Returns why no further form may be written for a record that was handled offline, or an empty text. Pages hide the
 * actions of the record while there is a reason. The event "TaskQueueUpdate_taskDataTask" is sent when it may have
 * changed.
 */
export const checkCacheFormInfo = (formId?: Id | null, dataType?: string): string => {
  if (!formId) return '';
  const state = stateOf(formId, dataType);
  if (isEqual(state, syncFailed)) return t('已经存在同步失败单据，请处理后重试');
  if (isEqual(state, syncWaiting)) return t('已经存在为同步单据，不支持重复操作，请处理后重试');
  if (isEqual(state, synchronized)) return t('已经存在已经同步单据，不支持重复操作，请处理后重试');
  return '';
};
