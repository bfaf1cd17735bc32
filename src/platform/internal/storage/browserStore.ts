import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';

/** What the client keeps in the browser's own database, by purpose. */
type StoreName = 'keyValue' | 'keys' | 'secrets';

const stores: StoreName[] = ['keyValue', 'keys', 'secrets'];

export const answerOf = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** Resolves when the changes are stored; rejects when they were not, for instance because the disk is full. */
export const finished = (transaction: IDBTransaction): Promise<void> =>
  new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error ?? new Error(t('浏览器未能保存数据')));
  });

/** Milliseconds until a database that says nothing counts as missing. Nobody waits so long for it a second time. */
const PATIENCE = 5000;
const AGAIN = 200;
let isSilent = false;

/** Some browsers never answer, for instance while another window holds on to an older client. */
const inTime = async <T>(answer: Promise<T>): Promise<T> => {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const late = new Promise<never>((_, fail) => {
    const giveUp = () => {
      isSilent = true;
      fail(new Unavailable(t('当前浏览器无法保存数据')));
    };
    timer = setTimeout(giveUp, isSilent ? AGAIN : PATIENCE);
  });
  const result = await Promise.race([answer, late]).finally(() => clearTimeout(timer));
  isSilent = false;
  return result;
};

export const openBrowserDatabase = async (
  name: string,
  make: (database: IDBDatabase) => void,
): Promise<IDBDatabase> => {
  if (!globalThis.indexedDB) throw new Unavailable(t('当前浏览器无法保存数据'));
  const request = indexedDB.open(name, 1);
  request.onupgradeneeded = () => make(request.result);
  const database = await inTime(answerOf(request));
  // Another tab wants to delete it.
  database.onversionchange = () => database.close();
  return database;
};

let opening: Promise<IDBDatabase> | undefined;

const open = (): Promise<IDBDatabase> => {
  opening ??= openBrowserDatabase('client', (database) => {
    for (const store of stores) database.createObjectStore(store);
  }).then(
    (database) => {
      // Browsers may close it, for instance when the user clears the site's data.
      database.onclose = () => {
        opening = undefined;
      };
      return database;
    },
    (error) => {
      opening = undefined;
      throw error;
    },
  );
  return opening;
};

export const readStore = async <T>(store: StoreName, read: (store: IDBObjectStore) => IDBRequest<T>): Promise<T> =>
  answerOf(read((await open()).transaction(store, 'readonly').objectStore(store)));

/** Changes of one store take effect in the order of their calls. */
export const changeStore = async (store: StoreName, change: (store: IDBObjectStore) => void): Promise<void> => {
  const transaction = (await open()).transaction(store, 'readwrite');
  change(transaction.objectStore(store));
  await finished(transaction);
};
