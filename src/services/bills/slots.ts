import type { Id } from '#/core/ids';
import type { Proof } from '#/transport/receipt';
import type { JsonReply } from '#/transport/request';
import type { BillDetail } from './billRecords';
import type { Notice } from './notices';

/** How a change appears in the queue of unsent forms. */
interface WaitingForm {
  /** The bill that is changed. Missing for a new one. */
  formId?: Id;
  dataType: string;
  taskName: string;
  title: string;
  content: string;
  /** An unfinished form that the user continues later. It is queued without a question. */
  isDraft?: boolean;
  /** The user has already agreed to queue another form of the same action, so this one is queued without a question. */
  isAgreed?: boolean;
  /** The record as the client knows it, if the service expects another format. */
  record?: object;
  /** Where the server returns a record that another device may have begun. The queue then continues that one. */
  begunAt?: string;
}

export interface BillWrite {
  method: 'POST' | 'PUT' | 'DELETE';
  body?: object;
  /** The same key for every try of one opened form, so that the server creates only one record. */
  submitKey?: string;
  /**
   * What proves that the server has stored the change. Use `id` for a new record; otherwise a reply without an id
   * counts as success.
   */
  proof?: Proof;
  /** Only a change with this description can wait for a network. */
  waiting?: WaitingForm;
  /** What has to follow the change on the server. */
  notice?: Notice;
}

export interface Written {
  /** The change is queued. The `id` of a new bill is then only that of its queued form. */
  isQueued?: true;
  /** Resolves after the first try to send the notice. The record itself is stored in any case. */
  noticed?: Promise<void>;
}

export type QueuedWrite = WaitingForm & Omit<BillWrite, 'waiting'> & { url: string };
export type WriteReply = JsonReply<unknown> & Written;

/** A change that the server has stored, and its reply, which contains the id of a new record. */
export interface SentWrite extends Pick<WaitingForm, 'formId' | 'dataType' | 'isDraft' | 'record'> {
  submitKey?: string;
  url: string;
  method: string;
  body?: object;
  answer: unknown;
}

/** Functions of the offline store for bills. The client assigns them at its start. */
export const billSlots = {
  /** Sends a change, or queues it. */
  sendOrQueue: (_form: QueuedWrite, send: () => Promise<WriteReply>): Promise<WriteReply> => send(),
  /**
   * Looks up a record that was created on this device. Returns its queued form, or the id that the server has given it.
   */
  localRecord: async (_dataType: string, id: Id): Promise<{ id: Id; detail?: BillDetail }> => ({ id }),
  /** The folder of the current project. Read it before a request, because the user may be elsewhere when the reply comes. */
  folder: (): string | undefined => undefined,
  /** Called after the server has stored a change of a record in the project of `folder`. */
  changed: async (_sent: SentWrite, _folder: string | undefined): Promise<void> => undefined,
};
