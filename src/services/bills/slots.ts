import type { Id } from '#/core/ids';
import type { BillDetail } from './records';
import type { ChangedRecord, QueuedWrite, WriteReply } from './write';

/** What the offline store does for bills; the start of the client fills it in. */
export const billSlots = {
  /** Sends a change, or keeps it to be sent later. */
  sendOrQueue: (_form: QueuedWrite, send: () => Promise<WriteReply>): Promise<WriteReply> => send(),
  /** A record that was made here: as it waits, or by which id the server knows it since. */
  madeHere: async (_dataType: string, id: Id): Promise<{ id: Id; detail?: BillDetail }> => ({ id }),
  /** Hears that the server has changed or made a record, of which the device may keep a copy. */
  changed: (_dataType: string, _record: ChangedRecord): void => undefined,
};
