export type { PushEvent } from '../internal/pushEvent';

/** The web edition has no push service. */
export const push = undefined;
