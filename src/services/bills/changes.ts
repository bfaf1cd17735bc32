import { ownTopic } from '#/platform/events';
/** Some record has changed, or what waited for it here was sent, refused or given up: whatever shows records loads anew. */
export const RECORDS_CHANGED = ownTopic('updateData');
