import Storage from 'expo-sqlite/kv-store';

/** For the moment in which the client may be ended: written before the call returns. A null forgets the text. */
export const keepAtOnce = (key: string, text: string | null): void => {
  if (text === null) Storage.removeItemSync(key);
  else Storage.setItemSync(key, text);
};

export const readKept = (key: string): string | null => Storage.getItemSync(key);
