import type { Id } from '#/core/ids';
import type { Proof } from '#/transport/receipt';
import type { JsonReply } from '#/transport/request';
import type { Notice } from './notices';
import type { BillDetail } from './records';

/** How a change is called while it waits on the device. */
interface WaitingForm {
  /** The bill that it changes; none for a new one. */
  formId?: Id;
  dataType: string;
  taskName: string;
  title: string;
  content: string;
  /** Work that its user goes on with: it is kept without a question. */
  isDraft?: boolean;
  /** The record as the client knows it, where its service gets it in other words. */
  record?: object;
}

export interface BillWrite {
  method: 'POST' | 'PUT' | 'DELETE';
  body?: object;
  /** The same for every try of one opened form, so that the server keeps one record. */
  submitKey?: string;
  /** What proves that the server has it; `id` for a new record, which else would count as stored without one. */
  proof?: Proof;
  /** Only what has these words can wait for a network. */
  waiting?: WaitingForm;
  /** Who else has to hear of the change. */
  notice?: Notice;
}

export interface Written {
  /** The change waits on the device; the `id` of a new bill is only that of its form then. */
  isQueued?: true;
  /** Ends once the others have heard of it, or will hear later. The record stands in any case. */
  noticed?: Promise<void>;
}

export type QueuedWrite = WaitingForm & Omit<BillWrite, 'waiting'> & { url: string };
export type WriteReply = JsonReply<unknown> & Written;

/** A change that the server has taken, and its answer, which names a new record. */
export interface SentWrite extends Pick<WaitingForm, 'formId' | 'dataType' | 'isDraft' | 'record'> {
  submitKey?: string;
  url: string;
  method: string;
  body?: object;
  answer: unknown;
}

/** What the offline store does for bills; the start of the client fills it in. */
export const billSlots = {
  /** Sends a change, or keeps it to be sent later. */
  sendOrQueue: (_form: QueuedWrite, send: () => Promise<WriteReply>): Promise<WriteReply> => send(),
  /** A record that was made here: as it waits, or by which id the server knows it since. */
  madeHere: async (_dataType: string, id: Id): Promise<{ id: Id; detail?: BillDetail }> => ({ id }),
  /** Hears of every change that the server has taken; `folder` names the project of a form that has waited in another one. */
  changed: async (_sent: SentWrite, _folder?: string): Promise<void> => undefined,
};
