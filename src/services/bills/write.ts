import { t } from '#/core/i18n';
import type { Id } from '#/core/ids';
import { type JsonReply, RequestError, type RequestOptions, requestJSON } from '../request';
import type { Proof } from '../transport/receipt';
import type { Notice } from './notice';

/** How a change is called while it waits on the device. */
interface WaitingForm {
  /** The bill that it changes; none for a new one. */
  formId?: Id;
  dataType: string;
  taskName: string;
  title: string;
  content: string;
}

interface BillWrite {
  method: 'POST' | 'PUT' | 'DELETE';
  body?: object;
  /** The same for every try of one opened form, so that the server keeps one record. Other changes get one each. */
  submitKey?: string;
  /** What proves that the server has it; `id` for a new record, which else would count as stored without one. */
  proof?: Proof;
  /** Only what has these words can wait for a network. */
  waiting?: WaitingForm;
  /** Sent with a change that waits; who sends a change at once also sends its notice. */
  notice?: Notice;
}

export interface Written {
  /** The change waits on the device; the `id` of a new bill is only that of its form then. */
  isQueued?: true;
}

type QueuedWrite = WaitingForm & Omit<BillWrite, 'waiting'> & { url: string };

/** What the offline store does for bills; the start of the client fills it in. */
export const billSlots: {
  /** Keeps a change to be sent later; nothing when it has to go to the server now. */
  queue?: (form: QueuedWrite) => Promise<JsonReply<unknown> | undefined>;
} = {};

const newKey = () => `${Date.now().toString(36)}-${Math.random().toString(36).slice(2)}`;

/**
 * Every change of a bill goes this way. A project that works without a network keeps it on the device; what cannot wait
 * is refused there, and the user is told so.
 */
export const writeBill = async <T = unknown>(path: string, write: BillWrite): Promise<JsonReply<T> & Written> => {
  const { method, body, submitKey, waiting, notice } = write;
  const proof = write.proof ?? (body ? 'answer' : 'success');
  const queued =
    waiting && (await billSlots.queue?.({ ...waiting, url: path, method, body, submitKey, proof, notice }));
  if (queued) return { data: queued.data as T, isQueued: true };
  const options: RequestOptions = {
    method,
    body: body && JSON.stringify(body),
    idempotencyKey: submitKey ?? (body && newKey()),
    proof,
    online: true,
  };
  const reply = await requestJSON<T>(path, options);
  // The login has ended: the record may not count as stored.
  if (!reply) throw new RequestError(t('登录已失效，请重新登录'));
  return reply;
};
