import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { emit, ownTopic } from '#/platform/events';
import { type Notice, sendNotice } from '#/services/bills/notices';
import { billSlots } from '#/services/bills/slots';
import type { QueryValues } from '#/transport/query';
import { isDeleted } from '#/transport/RequestError';
import { idIn, type Proof } from '#/transport/receipt';
import { type JsonReply, type RequestOptions, serverMessage } from '#/transport/request';
import { deleteData, getData, patchData, postData, putData } from '#/transport/restPlaceholders';
import { mayHaveArrived } from '#/transport/tries';
import type { FormPage } from '../formPages';
import { refusalText } from '../refusals';
import { serverRequests } from '../serverRequests';
import { storeLocalFiles } from '../storeLocalFiles';
import type { TaskItem } from '../TaskItem';
import type { TaskQueue } from '../TaskQueue';
import type { FileTask } from './fileTask';

/** A form that was submitted without a network. Its `id` is the key by which the server knows it again. */
export interface FormTask extends TaskItem {
  /** Request path; its placeholders name members of `params`. */
  url: string;
  /** "GET", "POST", "PUT", "PATCH" or "DELETE", in any case. */
  method: string;
  params?: QueryValues;
  /** Absent for a deletion. Files on this device stand in it by their local ids. */
  body?: object;
  /** The record as the client knows it, where the body says it in other words. */
  record?: object;
  /** What in the server's answer proves that it has the form; absent where it does as long as it does not refuse it. */
  proof?: Proof;
  /** The record that the form changes; absent for a new one. */
  formId?: Id;
  /** What kind of record that is, such as "quality". */
  dataType?: string;
  /** The to-do that the form answers: its key in the queue, and its version on the server. */
  taskId?: string;
  todoTime?: number;
  title?: string;
  content?: string;
  /** Its user goes on with the record: it is saved there, not handed in, and gives way to what follows. */
  isDraft?: boolean;
  /** Opens the form again; absent for what was no form, such as a deletion. */
  page?: FormPage;
  /** Its user wants it sent: `goingOut.ts` says when it goes. */
  sendsItself?: boolean;
  /**
   * It may have reached the server although no answer came. Whoever gives it up has to know; the next try of a deletion
   * then finds nothing to delete.
   */
  isUnanswered?: boolean;
  /** Sent after the form. */
  notice?: Notice;
  /** Of a record that can be there once only: the list and the members by which one is found that somebody else has made. */
  unique?: { list: string; by: string[] };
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

type Server = ReturnType<typeof serverRequests>;

/** The record that somebody else has made meanwhile; what follows on the user's own one goes on there. */
const madeByOthers = async ({ unique, body }: FormTask, { ask }: Server) => {
  if (!unique) return undefined;
  const { data } = await ask((options) => getData<Record<string, unknown>[]>(unique.list, {}, options));
  const own = body as Record<string, unknown>;
  const twin = data.find((one) => unique.by.every((name) => one[name] === own[name]));
  return twin && { data: twin };
};

/** What the form's queue does for it. */
interface Help {
  files: TaskQueue<FileTask>;
  save(form: FormTask): Promise<unknown>;
}

/** Tells how many of a form's files are through. */
export const sendingTopic = (id: string) =>
  ownTopic<[id: string, done: unknown, all: unknown]>(`DEE_TransProcessView_${id}`);

/** Uploads the form's files, those that the server has already left out, then sends the form. */
export const sendForm = async (form: FormTask, { files, save }: Help): Promise<void> => {
  const method = form.method.toUpperCase();
  const send = senders[method];
  if (!send) throw new Error(t('非法method:{{method}}', { method: form.method }));
  const server = serverRequests();
  const body =
    form.body &&
    (await storeLocalFiles(JSON.stringify(form.body), files, (index, total) =>
      emit(sendingTopic(form.id), form.id, index, total),
    ));

  const isDeletion = method === 'DELETE';
  const mayBeDone = form.isUnanswered;
  if (isDeletion) {
    // A full device cannot note it, but gets room only by sending.
    await save(Object.assign(form, { isUnanswered: true })).catch((error) => logError('a deletion', error));
  }
  // A deletion can be repeated as it is.
  const idempotencyKey = isDeletion ? undefined : form.id;
  const { proof } = form;
  // The user waits for this one. If his login has ended, its page opens, and the form waits until he is back.
  const reply = await server
    .ask((options) => send(form, body, { ...options, silent: false, idempotencyKey, proof }))
    .catch(async (error) => {
      if (isDeletion && mayBeDone && isDeleted(error)) return { data: undefined };
      // Proxies refuse too, and know nothing of the record.
      if (!serverMessage(error, '')) {
        form.isUnanswered ||= mayHaveArrived(form.id);
        throw error;
      }
      const twin = await madeByOthers(form, server).catch((reason) =>
        logError('a record that is there already', reason),
      );
      if (twin) return twin;
      form.isUnanswered = false;
      throw Object.assign(error, { message: refusalText(error.message, isDeletion) });
    });
  form.retData = reply.data;
  if (form.notice) {
    // Only its user can tell others of it: the form goes once more when he is back, and stays one by its key.
    server.checkOwner();
    await sendNotice(form.notice, idIn(reply.data));
  }
  const { id: submitKey, dataType, formId, url, isDraft, record } = form;
  if (!dataType) return;
  const sent = { submitKey, dataType, formId, url, method, isDraft, record, body: body ? JSON.parse(body) : undefined };
  await billSlots.changed({ ...sent, answer: reply.data }, files.owner);
};
