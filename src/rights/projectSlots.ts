import type { Id } from '#/core/ids';

/** What entering a project needs from features; the client fills it in at start. */
export const projectSlots: {
  /** Opens the databases and queues of the project in which the client now stands. */
  openProjectStores?: (projectId: Id) => Promise<void>;
} = {};
