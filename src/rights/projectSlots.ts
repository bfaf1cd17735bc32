import type { Id } from '#/core/ids';

/** Functions of features that are needed to open a project. The client sets them at start-up. */
export const projectSlots: {
  /** Opens the databases and queues of the current project. */
  openProjectStores?: (projectId: Id) => Promise<void>;
} = {};
