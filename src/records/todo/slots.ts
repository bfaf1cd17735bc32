import type { Id } from '#/core/ids';
import type { FixPointTask } from '#/services/fixedPoints';

/** Functions that the to-do list needs from the features that own the records. Each feature sets its own. */
interface TodoSlots {
  /** All open rounds. Those that the user has recorded on this device are in the device's version. */
  openFixPointTasks(projectId: Id): Promise<FixPointTask[]>;
  /** Stores open rounds on the device, for use without a network. */
  keepFixPointTasks(): Promise<void>;
  /** The number of the project's finished tasks that are on the device in offline mode. */
  countOfflineTasks(): Promise<number>;
}

export const todoSlots: Partial<TodoSlots> = {};
