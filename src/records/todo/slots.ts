import type { Id } from '#/core/ids';
import type { FixPointTask } from '#/services/fixedPoints';

/** What the to-do list needs from the features that own the records; each fills in its own. */
interface TodoSlots {
  /** The rounds that lie on the device, by their state. */
  localFixPointTasks(projectId: Id, state: string): Promise<FixPointTask[]>;
  /** Brings open rounds onto the device, for when there is no network. */
  keepFixPointTasks(): Promise<void>;
  /** How many finished tasks the project has on the device while it works offline. */
  countOfflineTasks(): Promise<number>;
}

export const todoSlots: Partial<TodoSlots> = {};
