// What the device knows about the server's records, from lists, pages, downloads and to-dos. For each record, the last
// reply of the server is used, with the user's later changes applied to it, both those that the server has stored and
// those that wait in the queue of forms.
//
// - `noteReply.ts` handles every reply of the server, `noteChange.ts` every change that the server has stored.
// - `entries.ts` has everything that is known since the start of the client. Entries that are newer than a copy on the
//   device are also stored there.
// - `copies.ts` reads these copies: the records that were downloaded by condition, and those that came with the to-dos.
// - `findKnown.ts` answers requests without the server.

export { tidyEntries } from './copies';
export { isDeletion, isMissingFrom } from './entries';
export { detailPath, knownBill, knownRecord, knownRows, sentForms, unopenedBill } from './findKnown';
export { keepRenewing, noteChange } from './noteChange';
export { noteReply, PROCEDURES } from './noteReply';
