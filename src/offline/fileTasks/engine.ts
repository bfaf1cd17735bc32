import { storage } from '#/core/session';
import { onePerFolder } from '../runner';
import { OfflineFileDBManager } from './database/OfflineFileDBManager';
import { OfflineFileStore } from './store/OfflineFileStore';
import { FileTaskRunner } from './tasks/FileTaskRunner';
import type { TaskPlace } from './tasks/OfflineFileTask';

export interface FileEngine extends TaskPlace {
  runner: FileTaskRunner;
  /** Resolves when the tables are open, and interrupted tasks wait for their turn again. */
  ready(): Promise<void>;
}

/**
 * The stored files and file tasks of the current user and project. A running task of another one ends in its own
 * project.
 */
export const fileEngine = onePerFolder((): FileEngine => {
  const place = {
    projectId: storage.loadProject(),
    store: new OfflineFileStore(),
    database: new OfflineFileDBManager(),
  };
  const runner = new FileTaskRunner(place);
  let opening: Promise<void> | undefined;
  const ready = () => {
    opening ??= place.database
      .open()
      .then(() => runner.resetAllTask())
      .catch((error) => {
        opening = undefined;
        throw error;
      });
    return opening;
  };
  return { ...place, runner, ready };
});
