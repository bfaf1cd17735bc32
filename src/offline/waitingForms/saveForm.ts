import { t } from '#/core/i18n';
import { type Id, sameId } from '#/core/ids';
import { logError } from '#/core/log';
import { UserError } from '#/core/UserError';
import { inOrder } from '#/platform/inOrder';
import { persistStorage } from '#/platform/storage/backup';
import { localIdsIn } from '#/transport/localIds';
import { isClientOffline, isOfflineModal } from '#/transport/network/connection';
import { type FormTask, isAbout, isSent, newItem, projectQueues, randomKey, TaskItemStates } from '../projectQueues';
import { formPages } from '../projectQueues/formPages';
import { checkCacheFormInfo } from './checkCacheFormInfo';
import { loadCurrentMyOfflineTask } from './currentTodo';
import { storeOrExplain } from './storeOrExplain';

type Optional =
  | 'params'
  | 'body'
  | 'proof'
  | 'formId'
  | 'dataType'
  | 'taskId'
  | 'taskName'
  | 'title'
  | 'content'
  | 'notice'
  | 'isDraft'
  | 'unique'
  | 'record'
  | 'begunAt'
  | 'isUnanswered';

/** A request that is sent when there is a network again. */
export interface OfflineForm extends Pick<FormTask, 'url' | 'method'>, Partial<Pick<FormTask, Optional>> {
  /** The key of the opened form, the same for every try. A form that is submitted twice waits only once. */
  submitKey?: string;
  /** Other forms may wait for the same record. They are sent in order. */
  isOneOfMany?: boolean;
  /** The user has already agreed to queue it. */
  isAgreed?: boolean;
}

/** If two forms for one record come at the same time, the second has to find the first. */
const turns = inOrder();

/**
 * Stores a submitted form to be sent later. When this resolves, the form is safe on the device. The result is the id of
 * the changed record, or for a new record that of the waiting form. Rejects with a text for the user if the form is not
 * permitted.
 */
export const saveCacheForm = (form: OfflineForm, queues = projectQueues()): Promise<{ data: { id: Id } }> =>
  turns(queues.formDataTask.owner, () => save(form, queues));

const save = async (
  { submitKey, isOneOfMany, isAgreed: _, ...form }: OfflineForm,
  queues: ReturnType<typeof projectQueues>,
): Promise<{ data: { id: Id } }> => {
  await queues.loadForms();
  // The offline page of a web module may only know the key of the to-do from which it was opened.
  const named = form.taskId ? queues.taskDataTask.findTaskByDataKey(form.taskId) : null;
  const opened = named ?? loadCurrentMyOfflineTask();
  const formId = form.formId ?? named?.formId;
  const dataType = form.dataType ?? (sameId(opened.formId, formId) ? opened.dataType : undefined);

  const earlier = submitKey ? queues.formDataTask.findTask(submitKey) : null;
  if (earlier && isSent(earlier)) throw new UserError(t('已经存在已经同步单据，不支持重复操作，请处理后重试'));
  // Web modules need not name the kind of a record, so an earlier form with the same id may be about another one.
  const refusal = earlier || isOneOfMany || !dataType ? '' : checkCacheFormInfo(formId, dataType);
  if (refusal) throw new UserError(refusal);
  const files = localIdsIn(JSON.stringify(form.body ?? ''));
  if (files.some((id) => !queues.fileDataTask.findTask(id))) throw new UserError(t('附件已不在设备上，请重新添加'));

  const todo = queues.taskDataTask.taskItems.find((one) => isAbout(one, { formId, dataType }));
  const id = submitKey || randomKey();
  const item = newItem<FormTask>({
    ...form,
    id,
    dataKey: id,
    formId,
    dataType,
    taskId: todo?.dataKey,
    todoTime: todo?.updateTime,
    page: formPages.of(id) ?? (form.method === 'DELETE' ? undefined : earlier?.page),
    // If only this project is in offline mode, the user is asked when it ends. In all other cases, the form is sent by
    // itself.
    sendsItself: isClientOffline() || !isOfflineModal() || !queues.formDataTask.isPresent,
    // The older version may just be reaching the server.
    isUnanswered: form.isUnanswered || earlier?.isUnanswered || queues.formDataTask.isRunningTask({ id }),
    // The server does not know the form yet.
    updateTime: 0,
    taskItemState: TaskItemStates.formPending,
  });
  await storeOrExplain(queues.formDataTask.addTask(item));
  persistStorage().catch((error) => logError('holding the storage', error));
  return { data: { id: form.formId || id } };
};
