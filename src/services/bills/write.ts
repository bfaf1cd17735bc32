import type { Id } from '#/core/ids';
import { emit } from '#/platform/events';
import { FOLLOWED, type Notice, sendNotice } from '../notices';
import { idIn, type Proof } from '../transport/receipt';
import { type JsonReply, requestJSON, requireData } from '../transport/request';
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

interface BillWrite {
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

export interface ChangedRecord {
  id: Id;
  /** What kind of bill it is; only told of a new one. */
  inspectionType?: string;
  isNew?: boolean;
}

/** What the offline store does for bills; the start of the client fills it in. */
export const billSlots = {
  /** Sends a change, or keeps it to be sent later. */
  sendOrQueue: (_form: QueuedWrite, send: () => Promise<WriteReply>): Promise<WriteReply> => send(),
  /** A record that was made here: as it waits, or by which id the server knows it since. */
  madeHere: async (_dataType: string, id: Id): Promise<{ id: Id; detail?: BillDetail }> => ({ id }),
  /** Hears that the server has changed or made a record, of which the device may keep a copy. */
  changed: (_dataType: string, _record: ChangedRecord): void => undefined,
};

/** What a form has changed, or made: then the server's answer names it. */
export const changedBy = (
  formId: Id | undefined,
  body: object | undefined,
  answer: unknown,
): ChangedRecord | undefined => {
  if (formId) return { id: formId };
  const id = idIn(answer);
  const { inspectionType } = Object(body) as ChangedRecord;
  return id ? { id, inspectionType, isNew: true } : undefined;
};

const newKey = () => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`;

/**
 * Every change of a record that may have to wait for a network goes this way, whatever its feature. Say in `waiting` what
 * it is called in the queue, hand over the `submitKey` of the opened form, and `proof: 'id'` for a new record. Then it is
 * queued while its project works offline, and offered to be when the server does not answer; `isQueued` tells so. Forms
 * made by `useRecordForm` open again from the queue, photos and all. What has no `waiting` is refused without a network.
 */
export const writeBill = async <T = unknown>(path: string, write: BillWrite): Promise<JsonReply<T> & Written> => {
  const { method, body, proof, waiting, notice } = write;
  // A change that comes to wait goes out under the key of its first try.
  const submitKey = write.submitKey ?? (waiting && body && newKey());
  const send = async () => {
    const text = body && JSON.stringify(body);
    const reply = await requestJSON(path, { method, body: text, idempotencyKey: submitKey, proof, online: true });
    return { data: requireData(reply) };
  };
  const reply: WriteReply = waiting
    ? await billSlots.sendOrQueue({ ...waiting, url: path, method, body, submitKey, proof, notice }, send)
    : await send();
  if (reply.isQueued) {
    if (notice) emit(FOLLOWED, notice);
    return reply as JsonReply<T> & Written;
  }
  const changed = waiting && changedBy(waiting.formId, body, reply.data);
  if (changed) billSlots.changed(waiting.dataType, changed);
  return { ...(reply as JsonReply<T>), noticed: notice && sendNotice(notice, idIn(reply.data)) };
};
