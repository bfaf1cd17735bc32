import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { logError } from '#/core/log';
import { emit, ownTopic } from '#/platform/events';
import { type Notice, noticeSender } from '#/services/bills/notices';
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
import { continueReview } from './continueReview';
import type { FileTask } from './fileTask';

/** A form that was submitted without a network. Its `id` is the idempotency key for the server. */
export interface FormTask extends TaskItem {
  /** Request path; its placeholders name members of `params`. */
  url: string;
  /** "GET", "POST", "PUT", "PATCH" or "DELETE", in any case. */
  method: string;
  params?: QueryValues;
  /** Missing for deletions. Files on this device appear in it with their local ids. */
  body?: object;
  /** The record in the client's format, if the body has a different one. */
  record?: object;
  /**
   * What in the reply proves that the server has accepted the form. Without it, every reply that is no refusal counts.
   */
  proof?: Proof;
  /** The id of the record that the form changes. Missing for a new record. */
  formId?: Id;
  /** The kind of that record, such as "quality". */
  dataType?: string;
  /** The to-do that the form answers: its key in the queue, and its version on the server. */
  taskId?: string;
  todoTime?: number;
  title?: string;
  content?: string;
  /** The form saves the record without submitting it, and the user continues it later. */
  isDraft?: boolean;
  /** Opens the form again. Missing for requests without a form, such as deletions. */
  page?: FormPage;
  /** The user wants the form sent. `sendingOrder.ts` explains when this happens. */
  sendsItself?: boolean;
  /**
   * The form may have reached the server although no answer came. The user must know this before discarding it. If it
   * is a deletion, the next attempt may find nothing to delete.
   */
  isUnanswered?: boolean;
  /** The notice to send after the form. */
  notice?: Notice;
  /**
   * For records that can exist only once: the list, and the members by which to find one that another user has created.
   */
  unique?: { list: string; by: string[] };
  /** For a new review of a measurement: where the server returns the one that another device may have begun. */
  begunAt?: string;
  /** The server's reply. */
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

/** The record that another user has created meanwhile. The next forms about the user's own record then use that one. */
const findRecordOfOthers = async ({ unique, body }: FormTask, { ask }: Server) => {
  if (!unique) return undefined;
  const { data } = await ask((options) => getData<Record<string, unknown>[]>(unique.list, {}, options));
  const own = body as Record<string, unknown>;
  const twin = data.find((one) => unique.by.every((name) => one[name] === own[name]));
  return twin && { data: twin };
};

/** What the queue provides for sending a form. */
interface Help {
  files: TaskQueue<FileTask>;
  save(form: FormTask): Promise<unknown>;
  /** Fails if a new record has to wait until the name of this one is free. */
  checkNamesake(id: Id | undefined): void;
}

/** The event that says how many files of a form are uploaded. */
export const sendingTopic = (id: string) =>
  ownTopic<[id: string, done: unknown, all: unknown]>(`DEE_TransProcessView_${id}`);

/** Uploads the form's files, except those that the server has already, and then sends the form. */
export const sendForm = async (form: FormTask, { files, save, checkNamesake }: Help): Promise<void> => {
  const method = form.method.toUpperCase();
  const send = senders[method];
  if (!send) throw new Error(t('非法method:{{method}}', { method: form.method }));
  // Not silent, because the user waits for this form. If the login has expired, the login page opens, and the form
  // waits.
  const server = serverRequests({ silent: false });
  const sendNotice = noticeSender();
  const body =
    form.body &&
    (await storeLocalFiles(JSON.stringify(form.body), files, (index, total) =>
      emit(sendingTopic(form.id), form.id, index, total),
    ));

  const isDeletion = method === 'DELETE';
  const mayBeDone = form.isUnanswered;
  // A deletion can be repeated without a key.
  const idempotencyKey = isDeletion ? undefined : form.id;
  const begun = await continueReview(form, body, server);
  // The client may end before the server replies. A full device cannot store this, but only sending makes room.
  await save(Object.assign(form, { isUnanswered: true })).catch((error) => logError('a form that is sent', error));
  const reply = await server
    .ask((options) =>
      begun
        ? putData(begun.url, begun.body, {}, { ...options, idempotencyKey })
        : send(form, body, { ...options, idempotencyKey, proof: form.proof }),
    )
    .catch(async (error) => {
      if (isDeletion && mayBeDone && isDeleted(error)) return { data: undefined };
      // A refusal without a message comes from a proxy, which knows nothing about the record.
      if (!serverMessage(error, '')) {
        form.isUnanswered = isDeletion || mayBeDone || mayHaveArrived(form.id);
        throw error;
      }
      const twin = await findRecordOfOthers(form, server).catch((reason) =>
        logError('a record that is there already', reason),
      );
      form.isUnanswered = false;
      if (twin) {
        checkNamesake(idIn(twin.data));
        return twin;
      }
      throw Object.assign(error, { message: refusalText(error.message, isDeletion) });
    });
  form.retData = begun ? { id: begun.id } : reply.data;
  if (form.notice) await sendNotice(form.notice, idIn(reply.data));
  const { id: submitKey, dataType, formId, url, isDraft, record } = form;
  if (!dataType) return;
  const sent = { submitKey, dataType, formId, url, method, isDraft, record, body: body ? JSON.parse(body) : undefined };
  await billSlots.changed({ ...sent, answer: reply.data }, files.owner);
};
