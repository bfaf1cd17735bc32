export type { PushEvent } from '../internal/pushEvent';

/** Browsers have no push service here: the client passes on its own messages. */
export const push = undefined;
