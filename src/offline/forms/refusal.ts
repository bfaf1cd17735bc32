import { t } from '#/core/i18n';
import { type Id, isLocalId } from '#/core/ids';
import { reachesServer, worksOffline } from '#/transport/network/connection';
import {
  type FormTask,
  goesOut,
  isAbout,
  isRefused,
  projectQueues,
  type TaskItemState,
  TaskItemStates,
} from '../projectQueues';
import { unsentAbout } from './waitingForm';

const { isEqual, syncFailed, syncWaiting, synchronized } = TaskItemStates;

/** What was handed in; with what is only saved its user goes on. */
const handedInAbout = (formId: Id, dataType?: string): FormTask | undefined => {
  const form = unsentAbout(formId, dataType);
  return form?.isDraft ? undefined : form;
};

const stateOf = (formId: Id, dataType?: string): TaskItemState | undefined => {
  const form = handedInAbout(formId, dataType);
  const own = form && (isRefused(form) ? syncFailed : syncWaiting);
  // Where the server answers, it says how a record stands, but for what it has never heard of. What was left here until
  // there is a network is still on its way.
  if (!worksOffline()) return (form && goesOut(form)) || isLocalId(formId) || !reachesServer() ? own : undefined;
  // The to-do says what has become of the record also after its form was deleted; not every record has one.
  const todo = projectQueues().taskDataTask.taskItems.find((one) => isAbout(one, { formId, dataType }));
  return form && !todo?.state ? own : todo?.state;
};

/**
 * Why no further form may be written for a record that was handled offline; empty when one may. Pages hide what could be
 * done with the record while there is a text. "TaskQueueUpdate_taskDataTask" tells when it may have changed.
 */
export const checkCacheFormInfo = (formId?: Id | null, dataType?: string): string => {
  if (!formId) return '';
  const state = stateOf(formId, dataType);
  if (isEqual(state, syncFailed)) return t('已经存在同步失败单据，请处理后重试');
  if (isEqual(state, syncWaiting)) return t('已经存在为同步单据，不支持重复操作，请处理后重试');
  if (isEqual(state, synchronized)) return t('已经存在已经同步单据，不支持重复操作，请处理后重试');
  return '';
};
