import { newKey } from '#/core/ids';
import { emit } from '#/platform/events';
import { send } from '#/transport/ask';
import { idIn } from '#/transport/receipt';
import type { JsonReply } from '#/transport/request';
import { FOLLOWED, noticeSender } from './notices';
import { type BillWrite, billSlots, type WriteReply, type Written } from './slots';

/**
 * Use this for every change of a record that may have to wait for a network, in any feature. Describe the change in
 * `waiting`, pass the `submitKey` of the opened form, and `proof: 'id'` for a new record. The change is queued while
 * its project is in offline mode, and the user can queue it if the server does not answer. The reply then has
 * `isQueued`. Forms made by `useRecordForm` can be reopened from the queue with their photos. Without `waiting`, the
 * change fails if there is no network.
 */
export const writeBill = async <T = unknown>(path: string, write: BillWrite): Promise<JsonReply<T> & Written> => {
  const { method, body, proof, waiting, notice } = write;
  // A queued change is sent later with the key of its first try.
  const submitKey = write.submitKey ?? (waiting && body && newKey());
  const folder = billSlots.folder();
  const sendNotice = noticeSender();
  const sendNow = async () => ({ data: await send(method, path, body, submitKey, proof) });
  const reply: WriteReply = waiting
    ? await billSlots.sendOrQueue({ ...waiting, url: path, method, body, submitKey, proof, notice }, sendNow)
    : await sendNow();
  if (reply.isQueued) {
    if (notice) emit(FOLLOWED, notice);
    return reply as JsonReply<T> & Written;
  }
  if (waiting) void billSlots.changed({ ...waiting, url: path, method, body, submitKey, answer: reply.data }, folder);
  return { ...(reply as JsonReply<T>), noticed: notice && sendNotice(notice, idIn(reply.data)) };
};
