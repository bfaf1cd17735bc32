import { storage } from '#/core/session';
import type { TodoTask } from '../projectQueues';

/** The offline to-do that the user has opened last. */
export const loadCurrentMyOfflineTask = (): Partial<TodoTask> =>
  (storage.currentMyOfflineTask ?? {}) as Partial<TodoTask>;

export const setCurrentTodoTaskInfo = (todo?: TodoTask | null): void => {
  storage.currentMyOfflineTask = todo ?? {};
};
