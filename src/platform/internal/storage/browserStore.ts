import { t } from '#/core/i18n';
import { Unavailable } from '../../unavailable';

/** The stores in the browser's database, one for each purpose. */
type StoreName = 'keyValue' | 'keys' | 'secrets';

const stores: StoreName[] = ['keyValue', 'keys', 'secrets'];

export const answerOf = <T>(request: IDBRequest<T>): Promise<T> =>
  new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** Resolves when the changes are stored. Rejects if they were not, for example because the disk is full. */
export const finished = (transaction: IDBTransaction): Promise<void> =>
  new Promise((resolve, reject) => {
    transaction.oncomplete = () => resolve();
    transaction.onabort = () => reject(transaction.error ?? new Error(t('浏览器未能保存数据')));
  });

/** Milliseconds until a silent database counts as missing. After one timeout, later calls wait only for `AGAIN`. */
const PATIENCE = 5000;
const AGAIN = 200;
let isSilent = false;

/** Some browsers never respond, for example while another window keeps an older client open. */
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
  // Another tab wants to delete the database.
  database.onversionchange = () => database.close();
  return database;
};

let opening: Promise<IDBDatabase> | undefined;

const open = (): Promise<IDBDatabase> => {
  opening ??= openBrowserDatabase('client', (database) => {
    for (const store of stores) database.createObjectStore(store);
  }).then(
    (database) => {
      // Browsers may close the database, for example when the user clears the site's data.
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

/** Changes to one store take effect in the order of their calls. */
export const changeStore = async (store: StoreName, change: (store: IDBObjectStore) => void): Promise<void> => {
  const transaction = (await open()).transaction(store, 'readwrite');
  change(transaction.objectStore(store));
  await finished(transaction);
};
