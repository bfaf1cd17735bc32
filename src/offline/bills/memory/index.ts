// What the device knows of the server's records, whoever has asked for them: a list, a page, a download or the to-dos. Of
// each record the last word of the server counts, and what its user has changed since is laid over it, whether the server
// has taken that already or it still waits in the queue of forms.
//
// - `heard.ts` hears every answer of the server, `changed.ts` of every change that it takes.
// - `entries.ts` has what was heard since the client began. What is newer than a copy on the device is kept there, too.
// - `copies.ts` reads those copies: what was downloaded by condition, and what came with the to-dos.
// - `known.ts` tells whoever has no server what is known.

export { keepRenewing, noteChange } from './changed';
export { tidyEntries } from './copies';
export { isAhead, isDeletion } from './entries';
export { hearReply, PROCEDURES } from './heard';
export { knownBill, knownRecord, knownRows, pathOf, sentForms, unopenedBill } from './known';
