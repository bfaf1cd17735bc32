import { ownTopic } from '#/platform/events';
/** A record has changed, or a queued change was sent, refused or discarded. All pages that show records load again. */
export const RECORDS_CHANGED = ownTopic('updateData');
