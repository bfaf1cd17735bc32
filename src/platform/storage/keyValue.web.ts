import { changeStore, readStore } from '../internal/storage/browserStore';

/** Persistent texts by key. Operations on the same key take effect in the order of the calls. */
export const getItem = async (key: string): Promise<string | null> =>
  (await readStore<string | undefined>('keyValue', (store) => store.get(key))) ?? null;
export const setItem = (key: string, value: string): Promise<void> =>
  changeStore('keyValue', (store) => store.put(value, key));
export const removeItem = (key: string): Promise<void> => changeStore('keyValue', (store) => store.delete(key));
export const getAllKeys = async (): Promise<string[]> =>
  (await readStore('keyValue', (store) => store.getAllKeys())).map(String);
