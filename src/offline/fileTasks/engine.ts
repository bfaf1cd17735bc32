import { storage } from '#/core/session';
import { onePerFolder } from '../runner';
import { OfflineFileDBManager } from './database/OfflineFileDBManager';
import { OfflineFileStore } from './store/OfflineFileStore';
import { FileTaskRunner } from './tasks/FileTaskRunner';
import type { TaskPlace } from './tasks/OfflineFileTask';

export interface FileEngine extends TaskPlace {
  runner: FileTaskRunner;
  /** Resolves when the tables are open and what an earlier run of the client left in the middle waits again. */
  ready(): Promise<void>;
}

/** The stored files and file tasks of the present user and project. What runs for another one ends where it began. */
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
