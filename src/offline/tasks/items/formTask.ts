import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { emit, publish } from '#/platform/events';
import type { QueryValues } from '#/services/query';
import { type JsonReply, RequestError, type RequestOptions } from '#/services/request';
import { deleteData, getData, patchData, postData, putData } from '#/services/restPlaceholders';
import { serverRequests } from '../serverRequests';
import type { TaskItem } from '../TaskItem';
import type { TaskQueue } from '../TaskQueue';
import { type FileTask, localIdsIn, uploadFile } from './fileTask';

/** A form that was submitted without a network. Its `id` is the key by which the server knows it again. */
export interface FormTask extends TaskItem {
  /** Request path; its placeholders name members of `params`. */
  url: string;
  /** "GET", "POST", "PUT", "PATCH" or "DELETE", in any case. */
  method: string;
  params?: QueryValues;
  /** Absent for a deletion. Files on this device stand in it by their local ids. */
  body?: object;
  /** The record that the form changes; absent for a new one. */
  formId?: Id;
  /** What kind of record that is, such as "quality". */
  dataType?: string;
  /** The to-do that the form answers: its key in the queue, and its version on the server. */
  taskId?: string;
  todoTime?: number;
  title?: string;
  content?: string;
  /** The server's answer. */
  retData?: unknown;
}

const senders: Record<
  string,
  (form: FormTask, body: unknown, options: RequestOptions) => Promise<JsonReply<unknown> | undefined>
> = {
  GET: ({ url, params }, _body, options) => getData(url, params, options),
  POST: ({ url, params }, body, options) => postData(url, body, params, options),
  PUT: ({ url, params }, body, options) => putData(url, body, params, options),
  PATCH: ({ url, params }, body, options) => patchData(url, body, params, options),
  DELETE: ({ url, params }, _body, options) => deleteData(url, params, options),
};

const isGone = (error: unknown) => error instanceof RequestError && error.response?.status === 404;

/** Uploads the form's files, those that the server has already left out, then sends the form. */
export const sendForm = async (form: FormTask, files: TaskQueue<FileTask>): Promise<void> => {
  const method = form.method.toUpperCase();
  const send = senders[method];
  if (!send) throw new Error(`非法method:${form.method}`);
  const { ask, checkOwner } = serverRequests();

  let body = form.body && JSON.stringify(form.body);
  const localIds = localIdsIn(body ?? '');
  for (const [index, id] of localIds.entries()) {
    emit(`DEE_TransProcessView_${form.id}`, form.id, index, localIds.length);
    const file = files.findTask(id);
    if (!file) throw new Error(t('单据的附件已不在设备上，请删除单据后重新填写'));
    if (!file.objectId) {
      checkOwner();
      await uploadFile(file);
      await files.saveTask(file);
    }
    body = body?.replaceAll(id, String(file.objectId));
  }

  // A deletion can be repeated as it is, and servers answer it with nothing.
  const idempotencyKey = method === 'DELETE' ? undefined : form.id;
  const reply = await ask((options) => send(form, body, { ...options, idempotencyKey })).catch((error) => {
    // An earlier try has deleted it, and its answer was lost.
    if (method === 'DELETE' && isGone(error)) return { data: undefined };
    throw error;
  });
  form.retData = reply.data;
  // Pages that show records load them anew.
  emit('updateData');
  publish('AppEventUpdate', `单据${form.formId ?? ''} ${form.content || form.title || ''}同步完成`);
};
