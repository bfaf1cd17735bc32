import { answerOf, finished, openBrowserDatabase } from './browserStore';
import type { SqlValue } from './sqlTypes';

export interface Statement {
  sql: string;
  params: readonly SqlValue[];
}

/** The stored state of a database: a full copy, and the statements that have changed it since. */
interface Stored {
  file: Uint8Array | undefined;
  version: number;
  keys: IDBValidKey[];
  batches: Statement[][];
}

const diskName = (name: string) => `sql:${name}`;

/** Key of a batch of statements: its time, and a number that distinguishes this tab from others. */
type BatchKey = [time: number, tab: number];

/**
 * Persists a database that lives in memory. Each change is stored as its SQL statement, so the cost of a write does not
 * depend on the size of the database, and the browser completes it even if the page closes immediately.
 */
export const openSqlDisk = async (name: string) => {
  const disk = await openBrowserDatabase(diskName(name), (database) => {
    database.createObjectStore('file');
    database.createObjectStore('journal');
  });
  const tab = Math.random();
  let lastTime = 0;
  const writing = new Set<Promise<void>>();
  /** Batches that could not be stored. They keep their keys, and thereby their order. */
  const failed = new Map<BatchKey, Statement[]>();

  const store = async (batches: [BatchKey, Statement[]][]): Promise<void> => {
    const transaction = disk.transaction('journal', 'readwrite');
    const journal = transaction.objectStore('journal');
    for (const [key, statements] of batches) journal.put(statements, key);
    transaction.commit();
    await finished(transaction);
  };

  return {
    read: async (): Promise<Stored> => {
      const transaction = disk.transaction(['file', 'journal'], 'readonly');
      const journal = transaction.objectStore('journal');
      const [file, version, keys, batches] = await Promise.all([
        answerOf<Uint8Array | undefined>(transaction.objectStore('file').get('bytes')),
        answerOf<number | undefined>(transaction.objectStore('file').get('version')),
        answerOf(journal.getAllKeys()),
        answerOf<Statement[][]>(journal.getAll()),
      ]);
      return { file, version: version ?? 0, keys, batches };
    },

    add: (statements: Statement[]): void => {
      lastTime = Math.max(lastTime + 1, Date.now());
      const key: BatchKey = [lastTime, tab];
      const write = store([[key, statements]]).catch((error) => {
        failed.set(key, statements);
        console.error(`Changes of the database ${name} are not stored yet`, error);
      });
      writing.add(write);
      write.then(() => writing.delete(write));
    },

    /** Resolves when everything that was added is stored. Retries failed batches, and rejects if they fail again. */
    saved: async (): Promise<void> => {
      await Promise.all(writing);
      if (failed.size === 0) return;
      const again = [...failed];
      await store(again);
      for (const [key] of again) failed.delete(key);
    },

    /** Replaces the stored copy and its statements by a new full copy. */
    replace: async (made: Stored, file: Uint8Array): Promise<void> => {
      const transaction = disk.transaction(['file', 'journal'], 'readwrite');
      const files = transaction.objectStore('file');
      const version = files.get('version');
      version.onsuccess = () => {
        // Another tab has already replaced it.
        if ((version.result ?? 0) !== made.version) return;
        files.put(file, 'bytes');
        files.put(made.version + 1, 'version');
        for (const key of made.keys) transaction.objectStore('journal').delete(key);
      };
      await finished(transaction);
    },

    close: (): void => disk.close(),
  };
};
