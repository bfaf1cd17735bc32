import { answerOf, finished, openBrowserDatabase } from './browserStore';
import type { FileSource, KeptFile } from './fileSource';
import { readBlob } from './privateFiles';

const inStore = async <T>(mode: IDBTransactionMode, use: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> => {
  const database = await openBrowserDatabase('waitingFiles', (fresh) => void fresh.createObjectStore('files'));
  try {
    const transaction = database.transaction('files', mode);
    const done = finished(transaction);
    const [answer] = await Promise.all([answerOf(use(transaction.objectStore('files'))), done]);
    return answer;
  } finally {
    database.close();
  }
};

/** The browser's database would store only a reference to one of the client's own files, which are deleted soon. */
const copyOf = async (path: string): Promise<File> => {
  const file = await readBlob(path);
  return new File([await file.arrayBuffer()], file.name, { type: file.type });
};

/** Stores the content itself: a chosen file may be deleted from the user's disk, and a photo was never on it. */
export const keepFile = async (key: string, { file, path = '' }: FileSource): Promise<void> => {
  const content = file ?? (await copyOf(path));
  await inStore('readwrite', (store) => store.put(content, key));
};

export const keptFile = async (key: string): Promise<KeptFile | undefined> => {
  const file = await inStore<Blob | undefined>('readonly', (store) => store.get(key));
  return file && { file, url: URL.createObjectURL(file) };
};

export const dropFile = async (key: string): Promise<void> => {
  await inStore('readwrite', (store) => store.delete(key));
};
