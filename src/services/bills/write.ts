import { newKey } from '#/core/ids';
import { emit } from '#/platform/events';
import { idIn } from '#/transport/receipt';
import { type JsonReply, requestJSON, requireData } from '#/transport/request';
import { FOLLOWED, sendNotice } from './notices';
import { type BillWrite, billSlots, type WriteReply, type Written } from './slots';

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
  if (waiting) void billSlots.changed({ ...waiting, url: path, method, body, submitKey, answer: reply.data });
  return { ...(reply as JsonReply<T>), noticed: notice && sendNotice(notice, idIn(reply.data)) };
};
