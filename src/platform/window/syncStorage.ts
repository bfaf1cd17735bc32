import Storage from 'expo-sqlite/kv-store';

/** Writes the text synchronously, for the moment in which the client may end. Null deletes it. */
export const storeSync = (key: string, text: string | null): void => {
  if (text === null) Storage.removeItemSync(key);
  else Storage.setItemSync(key, text);
};

export const readSync = (key: string): string | null => Storage.getItemSync(key);
